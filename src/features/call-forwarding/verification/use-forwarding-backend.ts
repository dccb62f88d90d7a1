import { useMutation } from "@tanstack/react-query";
import { useMavuClient } from "#/src/api/client-provider";
import { verifyCallForwardingMutation } from "#/src/api/options";
import { useSettings } from "#/src/api/queries/settings";
import type { VerificationContext } from "./verification";

const useVerifyCallForwarding = () =>
  useMutation({
    ...verifyCallForwardingMutation({ client: useMavuClient() }),
    mutationKey: ["verifyCallForwarding"],
    networkMode: "always",
    retry: false,
    meta: { silent: true },
  });

/** What a check of the forwarding asks of the backend. */
export function useForwardingBackend(): Omit<VerificationContext, "isActive"> {
  const { mutateAsync: requestVerification } = useVerifyCallForwarding();
  const { refetch } = useSettings(
    ({ call_forwarding_enabled: enabled, call_forwarding_ended_at: endedAt }) => ({ enabled, endedAt }),
    { enabled: false, retry: false },
  );
  return {
    requestVerification: () => requestVerification({}),
    // What was read before says nothing of now.
    refetchStatus: () => refetch({ throwOnError: true }),
  };
}
