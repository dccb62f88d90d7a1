/*
 * Looks for traces of a signed-in user in three places: the former app's saved auth state, a
 * resource cache and the secure store. One trace is enough, and it only says that a migration is
 * worth trying, not that a session is still valid. A store that can't be read is logged and counts
 * as empty, so the answer is a boolean and not a rejection.
 */
import { getLogger } from "#/src/foundation/logger";
import { openKeyValue } from "#/src/platform/key-value";
import { secureStore } from "#/src/platform/secure-store";

/** Where the former app's sign-in and an earlier build's session client kept their tokens. */
const SECURE_STORE_KEYS = ["__clerk_client_jwt", "better-auth.cookie", "better-auth.session_data"];

const logger = getLogger("legacy-auth-store");

function hasQuendoAuthStoreSignal(): boolean {
  try {
    const stored = openKeyValue("mmkv.default").getString("quendo-auth-storage");
    const state = stored ? JSON.parse(stored)?.state : undefined;
    // {"state":{"sessionId":"former"}} counts, and so does any `authProvider` other than null,
    // even without a session id. Text that isn't JSON ends in the catch and counts as no sign.
    return (
      (typeof state?.sessionId === "string" && state.sessionId.trim() !== "") || state?.authProvider != null
    );
  } catch (error) {
    logger.warn("failed to read quendo-auth-storage", { error });
    return false;
  }
}

function hasClerkResourceCacheSignal(): boolean {
  try {
    return openKeyValue("clerk-resource-cache").getAllKeys().length > 0;
  } catch (error) {
    logger.warn("failed to read clerk-resource-cache", { error });
    return false;
  }
}

async function hasSecureStoreSignal(): Promise<boolean> {
  for (const key of SECURE_STORE_KEYS) {
    try {
      if ((await secureStore.getItem(key))?.trim()) return true;
    } catch (error) {
      // Caught inside the loop, so that one unreadable key doesn't hide a token under the next.
      logger.warn("failed to read the secure store", { error, key });
    }
  }
  return false;
}

/** Whether a former install left signs of a signed-in user on this phone. */
export async function hasLegacyAuthStoreData(): Promise<boolean> {
  // The secure store comes last and is read only if the two synchronous checks found nothing.
  return hasQuendoAuthStoreSignal() || hasClerkResourceCacheSignal() || (await hasSecureStoreSignal());
}
