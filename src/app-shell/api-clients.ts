import { appClient, configureApiClients } from "#/src/api/app-client";
import { queryStorage } from "#/src/api/persister";
import { allQueriesRestored, queryClient } from "#/src/api/query-client";
import { keepUnsentChanges } from "#/src/api/unsent-changes";
// Imported only to run it: the first request needs the token that it provides.
import "#/src/services/auth/auth-client";
import { readSessionUserId } from "#/src/services/auth/storage";

configureApiClients(appClient, queryClient);

void allQueriesRestored.then(() =>
  keepUnsentChanges({ client: appClient, queryClient, storage: queryStorage, getUserId: readSessionUserId }),
);
