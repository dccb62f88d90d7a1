import { isDeletingAccount, leaveDeletedAccount, registerDeletedAccountHandler } from "#/src/api/app-client";
import { getDeviceHeaders } from "#/src/api/device-headers";
import { httpFetch } from "#/src/api/http-fetch";
import {
  registerAuthTokenFn,
  registerDeadSessionHandler,
  resetDeadSessionSignOutFlag,
} from "#/src/api/jwt-cache";
import { confirmDeletion } from "#/src/api/queries/user";
import { envConfig } from "#/src/foundation/environment";
import { getLogger } from "#/src/foundation/logger";
import { afterCalls } from "#/src/foundation/on-call";
import { signOut } from "#/src/foundation/sign-out";
import {
  createBearerFetch,
  createLoggingFetch,
  createPageRefusingFetch,
  createSignedOutFetch,
  createTimedFetch,
} from "./auth-fetch";
import { forgetServerState, onBeforeSignOut } from "./before-sign-out";
import { createAuth } from "./create-auth";
import { noteDeletedUser } from "./deleted-users";
import { followOtherTabs } from "./other-tabs";
import { useAuthRoutingStore } from "./routing";
import { createSessionStorePlugin } from "./session-store-plugin";
import { clearAuthStorage, readSessionToken } from "./storage";

export { AuthProvider, useAuthClient, useSession } from "./session";

const REQUEST_TIMEOUT_MS = 30_000;

export const authClient = createAuth({
  baseURL: envConfig.auth.baseURL,
  fetchOptions: {
    headers: getDeviceHeaders(),
    customFetchImpl: createSignedOutFetch(
      createLoggingFetch(
        createBearerFetch(createPageRefusingFetch(createTimedFetch(httpFetch, REQUEST_TIMEOUT_MS))),
        getLogger("auth-client"),
      ),
    ),
    plugins: [
      createSessionStorePlugin({
        // The library may have asked for the session while the last user's data was cleared, and found none.
        onSignedIn: () => authClient.$store.notify("$sessionSignal"),
        onAccountDeleted() {
          if (isDeletingAccount()) confirmDeletion();
          else leaveDeletedAccount({ skipDeviceSignOut: true }).catch(() => {});
        },
      }),
    ],
  },
  onBeforeSignOut,
  async onAfterSignOut({ complete }) {
    clearAuthStorage({ keepPending: !complete });
    // A screen that was still open may have fetched data again before the session ended.
    await forgetServerState();
  },
});

// Until the app's screens register their own handler, which also deletes the user's transcripts.
registerDeletedAccountHandler((options) => {
  noteDeletedUser();
  return signOut(options);
});

registerAuthTokenFn(async () => (readSessionToken() ? authClient.token() : { data: null, error: null }));

registerDeadSessionHandler(async () => {
  const logger = getLogger("auth-dead-session");
  // A sign-out would end running calls, which need no new token.
  await afterCalls();
  if (useAuthRoutingStore.getState().status === "authed" && !isDeletingAccount()) {
    logger.warn("token endpoint 401 while authed — forcing sign-out");
    await signOut({ skipDeviceSignOut: true }).catch((error) =>
      logger.error("dead-session sign-out failed", { error }),
    );
  }
  resetDeadSessionSignOutFlag();
});

followOtherTabs();
