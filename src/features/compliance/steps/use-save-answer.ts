import { useLingui } from "@lingui/react/macro";
import { usePatchSettings } from "#/src/api/queries/settings";
import type { PatchSettingsBody } from "#/src/api/types";
import { toast } from "#/src/design-system/toast";

/** Saves a step's answer without waiting. A failure is shown as a toast, since another step is open by then. */
export function useSaveAnswer(): (body: PatchSettingsBody, onRefusal?: () => void) => void {
  const { t } = useLingui();
  const { mutateAsync } = usePatchSettings();
  return (body, onRefusal) => {
    mutateAsync({ body }).catch(() => {
      onRefusal?.();
      toast.error(t`Something went wrong`);
    });
  };
}
