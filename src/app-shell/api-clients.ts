import { appClient, configureApiClients } from "#/src/api/app-client";
import { queryStorage } from "#/src/api/persister";
import { allQueriesRestored, queryClient } from "#/src/api/query-client";
import { keepUnsentChanges } from "#/src/api/unsent-changes";
// Modules run when they are first used, and this one must be there for the first request's token.
import "#/src/services/auth/auth-client";
import { readSessionUserId } from "#/src/services/auth/storage";

configureApiClients(appClient, queryClient);

void allQueriesRestored.then(() =>
  keepUnsentChanges({ client: appClient, queryClient, storage: queryStorage, getUserId: readSessionUserId }),
);
