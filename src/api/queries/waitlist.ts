import { useMutation } from "@tanstack/react-query";
import { ANSWERED_NOW } from "../changes";
import { useMavuClient } from "../client-provider";
import { addUserToWaitListMutation } from "../options";

/** Asks to be told when the service comes to a country. Only the caller reports a failure. */
export function useAddUserToWaitList() {
  const client = useMavuClient();
  return useMutation({
    ...addUserToWaitListMutation({ client }),
    mutationKey: ["waitList", "add"],
    ...ANSWERED_NOW,
    meta: { silent: true },
  });
}
