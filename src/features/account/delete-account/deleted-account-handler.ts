import { useEffect, useEffectEvent } from "react";
import { registerDeletedAccountHandler } from "#/src/api/app-client";
import { useLeaveDeletedAccount } from "./use-leave-deleted-account";

/** The account may be gone without this phone's having heard the answer to its deletion. */
export function DeletedAccountHandler() {
  const leave = useEffectEvent(useLeaveDeletedAccount());
  useEffect(() => registerDeletedAccountHandler((options = {}) => leave(options, { isGone: true })), []);
  return null;
}
