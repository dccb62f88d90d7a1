import { useEffect } from "react";
import { useGetUser } from "#/src/api/queries/user";
import { isRevokedNumber } from "#/src/api/revoked-number";
import type { User } from "#/src/api/types";
import { getLogger } from "#/src/foundation/logger";
import { afterCalls } from "#/src/foundation/on-call";
import { useSignOut } from "#/src/foundation/sign-out";

const RETRY_DELAY_MS = 1000;

const logger = getLogger("auth-revoked-number");

const select = (user: User) => ({ quendoNumber: user.quendo_number, suspended: user.suspended });

const isRevoked = ({ quendoNumber, suspended }: ReturnType<typeof select>) =>
  suspended !== true && isRevokedNumber(quendoNumber);

/** Signs the user out once the backend, asked twice, says that the user's number was revoked. */
export function useRevokedNumberSessionGuard(): void {
  const { data, isFetchedAfterMount, refetch } = useGetUser(select, { refetchOnMount: "always" });
  const signOut = useSignOut();
  const revoked = isFetchedAfterMount && data !== undefined && isRevoked(data);

  useEffect(() => {
    if (!revoked) return;
    let isCurrent = true;
    let retry: ReturnType<typeof setTimeout>;

    const confirm = async () => {
      try {
        // Without `throwOnError`, a failed refetch answers with the old record, in which the number is revoked.
        return (await refetch({ throwOnError: true })).data;
      } catch (error) {
        logger.warn("revoked inactive number confirmation refetch failed", { error });
      }
    };

    const attempt = async () => {
      logger.info("revoked inactive number detected; signing out");
      const user = await confirm();
      // The call that a sign-out would cut off may be one for help.
      if (user) await afterCalls();
      if (!isCurrent || (user && !isRevoked(user))) return;
      try {
        if (user) return await signOut();
      } catch (error) {
        logger.error("revoked inactive number sign-out failed", { error });
      }
      if (isCurrent) retry = setTimeout(attempt, RETRY_DELAY_MS);
    };

    void attempt();
    return () => {
      isCurrent = false;
      clearTimeout(retry);
    };
  }, [revoked, refetch, signOut]);
}
