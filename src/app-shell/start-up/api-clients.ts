import { appClient, configureApiClients } from "#/src/api/app-client";
import { queryClient } from "#/src/api/query-client";

configureApiClients(appClient, queryClient);
