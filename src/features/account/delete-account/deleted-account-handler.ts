import { useEffect, useEffectEvent } from "react";
import { registerDeletedAccountHandler } from "#/src/api/app-client";
import { useDbRepos } from "#/src/db/provider";
import { forgetDeletedUsers } from "#/src/services/auth/deleted-users";
import { useLeaveDeletedAccount } from "./use-leave-deleted-account";

/** The account may be gone without this phone's having heard the answer to its deletion, or having asked for it. */
export function DeletedAccountHandler() {
  const leave = useEffectEvent(useLeaveDeletedAccount());
  const repos = useDbRepos();
  const forgetTheRest = useEffectEvent(() => void forgetDeletedUsers(repos).catch(() => {}));
  useEffect(() => {
    registerDeletedAccountHandler((options = {}) => leave(options, { isGone: true }));
    forgetTheRest();
  }, []);
  return null;
}
