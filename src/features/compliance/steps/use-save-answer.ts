import { useLingui } from "@lingui/react/macro";
import { usePatchSettings } from "#/src/api/queries/settings";
import type { PatchSettingsBody } from "#/src/api/types";
import { toast } from "#/src/design-system/toast";
import { useComplianceNavigation } from "../navigation";

/**
 * Saves a step's answer while the flow goes on. By the time it is refused another step is open: nobody is left to sign
 * for a service that was not switched on.
 */
export function useSaveAnswer(): (body: PatchSettingsBody) => void {
  const { t } = useLingui();
  const { mutateAsync } = usePatchSettings();
  const { closeStack } = useComplianceNavigation();
  return (body) => {
    mutateAsync({ body }).catch(() => {
      closeStack();
      toast.error(t`Something went wrong`);
    });
  };
}
