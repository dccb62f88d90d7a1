import { appClient, configureApiClients } from "#/src/api/app-client";
import { queryStorage } from "#/src/api/persister";
import { allQueriesRestored, queryClient } from "#/src/api/query-client";
import { keepUnsentChanges } from "#/src/api/unsent-changes";
import { readSessionUserId } from "#/src/services/auth/storage";

configureApiClients(appClient, queryClient);

void allQueriesRestored.then(() =>
  keepUnsentChanges({ client: appClient, queryClient, storage: queryStorage, getUserId: readSessionUserId }),
);
