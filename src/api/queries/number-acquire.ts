import { useMutation } from "@tanstack/react-query";
import { useMavuClient } from "../client-provider";
import { numberAcquireMutation } from "../options";

/** Gets the user a service number. It isn't retried automatically, and only the caller reports a failure. */
export function useNumberAcquire() {
  const client = useMavuClient();
  return useMutation({
    ...numberAcquireMutation({ client }),
    mutationKey: ["numberAcquire"],
    retry: 0,
    meta: { silent: true },
  });
}
