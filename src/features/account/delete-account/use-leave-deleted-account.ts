import { onboardingAttributionActions } from "#/src/analytics/registration";
import { useDbRepos } from "#/src/db/provider";
import { getLogger } from "#/src/foundation/logger";
import { type SignOutOptions, useSignOut } from "#/src/foundation/sign-out";
import { forgetDeletedUsers, noteDeletedUser } from "#/src/services/auth/deleted-users";
import { supportActions } from "#/src/services/support/support-store";

const logger = getLogger("delete-account");

/** Ends the session of an account that is gone, and leaves nothing of its user on the phone. */
export function useLeaveDeletedAccount() {
  const signOut = useSignOut();
  const repos = useDbRepos();

  return async (options: SignOutOptions, { isGone }: { isGone: boolean }): Promise<void> => {
    if (isGone) noteDeletedUser();
    onboardingAttributionActions.resetForAccountDeletion();
    await signOut(options).catch((error: unknown) => logger.error("post-delete sign-out failed", { error }));
    // After the sign-out, which may end a call and save its transcript. Not awaited: the database may not open.
    forgetDeletedUsers(repos).catch((error: unknown) =>
      logger.error("transcripts of the deleted account not removed", { error }),
    );
    if (isGone) supportActions.clearUnread();
  };
}
