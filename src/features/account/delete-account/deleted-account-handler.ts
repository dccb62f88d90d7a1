import { useEffect, useEffectEvent } from "react";
import { registerDeletedAccountHandler } from "#/src/api/app-client";
import { useDbRepos } from "#/src/db/provider";
import { forgetDeletedUsers } from "#/src/services/auth/deleted-users";
import { useLeaveDeletedAccount } from "./use-leave-deleted-account";

/** Signs out where the account was deleted on another phone, or here by a request whose answer got lost. */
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
