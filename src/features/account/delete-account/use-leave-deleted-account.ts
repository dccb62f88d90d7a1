import { onboardingAttributionActions } from "#/src/analytics/registration";
import { getUserFromCache } from "#/src/api/queries/user";
import { forgetUser } from "#/src/db/forget-user";
import { useDbRepos } from "#/src/db/provider";
import { getLogger } from "#/src/foundation/logger";
import { type SignOutOptions, useSignOut } from "#/src/foundation/sign-out";
import { readCachedSession } from "#/src/services/auth/storage";
import { supportActions } from "#/src/services/support/support-store";

const logger = getLogger("delete-account");

/** The user's ids; a sign-out forgets them. */
const getUserIds = () =>
  [...new Set([getUserFromCache()?.id, readCachedSession()?.user?.externalId])].filter((id) => id != null);

/** Ends the session of an account that is gone, and leaves nothing of its user on the phone. */
export function useLeaveDeletedAccount() {
  const signOut = useSignOut();
  const { ready: _ready, ...repos } = useDbRepos();

  return async (options: SignOutOptions, { isGone }: { isGone: boolean }): Promise<void> => {
    const userIds = isGone ? getUserIds() : [];
    const forget = async () => {
      for (const id of userIds) await forgetUser(repos, id);
    };
    onboardingAttributionActions.resetForAccountDeletion();
    // At once: whatever else notices that the account is gone must find this sign-out running.
    const signedOut = signOut(options).catch((error: unknown) =>
      logger.error("post-delete sign-out failed", { error }),
    );
    try {
      await forget();
      await signedOut;
      // A call that the sign-out has ended was saved meanwhile.
      await forget();
    } catch (error) {
      logger.error("transcripts of the deleted account not removed", { error });
    }
    await signedOut;
    if (isGone) supportActions.clearUnread();
  };
}
