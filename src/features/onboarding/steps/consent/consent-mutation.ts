import { useMutation, useQueryClient } from "@tanstack/react-query";
import { useMavuClient } from "#/src/api/client-provider";
import { submitComplianceConsentMutation } from "#/src/api/options";
import { refreshConsents } from "#/src/api/queries/compliance";

/** Records a consent; the step goes on without waiting until the signature can be read again. */
export function useOnboardingConsentMutation() {
  const client = useMavuClient();
  const queryClient = useQueryClient();
  return useMutation({
    ...submitComplianceConsentMutation({ client }),
    mutationKey: ["compliance", "signConsent"],
    // Without a network it fails, and the user can try again, instead of waiting for one.
    networkMode: "always",
    meta: { silent: true },
    onSuccess: () => void refreshConsents(queryClient, client),
  });
}
