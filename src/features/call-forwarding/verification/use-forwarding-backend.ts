import { useVerifyCallForwarding } from "#/src/api/queries/calls";
import { useSettings } from "#/src/api/queries/settings";
import type { VerificationContext } from "./verification";

/** What a check of the forwarding asks of the backend. */
export function useForwardingBackend(): Omit<VerificationContext, "isActive"> {
  const { mutateAsync: requestVerification } = useVerifyCallForwarding();
  const { refetch } = useSettings(
    ({ call_forwarding_enabled: enabled, call_forwarding_ended_at: endedAt }) => ({ enabled, endedAt }),
    { enabled: false, retry: false },
  );
  return {
    requestVerification: () => requestVerification({}),
    // Without `throwOnError`, a failed refetch would answer with the old status.
    refetchStatus: () => refetch({ throwOnError: true }),
  };
}
