import { t } from "@lingui/core/macro";
import { useRouter } from "expo-router";
import { useState } from "react";
import { ANSWERED_NOW } from "#/src/api/changes";
import { usePatchSettings } from "#/src/api/queries/settings";
import { useGetUser } from "#/src/api/queries/user";
import { toast } from "#/src/design-system/toast";
import { useStopForwarding } from "#/src/features/call-forwarding";
import { showCarrierCodeFailure } from "#/src/services/call-forwarding/carrier-code-failure";
import {
  findCarrierOptionByUserCarrierInfo,
  SEARCH_CALL_FORWARDING_CARRIER_OPTIONS,
} from "#/src/services/call-forwarding/carrier-options";

/** One id for all: a toast replaces the last one, and the next step closes it. */
const TOAST = { id: "unlink-number" };

const showSetupFailure = () =>
  showCarrierCodeFailure({
    ...TOAST,
    title: t`Call forwarding setup failed`,
    description: t`We couldn't start the carrier command. Please try again.`,
  });

export function useUnlinkNumberController() {
  const router = useRouter();
  const { mutateAsync: patchSettings } = usePatchSettings(ANSWERED_NOW);
  const { data: carriers } = useGetUser((user) => user.carriers_info);
  const stopForwarding = useStopForwarding();
  const [isDisabling, setIsDisabling] = useState(false);
  const carrier = findCarrierOptionByUserCarrierInfo(
    carriers,
    SEARCH_CALL_FORWARDING_CARRIER_OPTIONS,
  )?.carrier;

  const disable = async () => {
    const outcome = carrier ? await stopForwarding(carrier) : "not-called";
    if (outcome === "not-called") {
      await showSetupFailure();
      return;
    }
    if (outcome === "unconfirmed") {
      toast.error(t`Call forwarding update failed`, {
        ...TOAST,
        description: t`Your calls may still be forwarded to Mavu. Please try again.`,
      });
      return;
    }
    try {
      await patchSettings({ body: { call_forwarding_enabled: false } });
      toast.success(t`We disabled call forwarding.`, TOAST);
    } catch {
      toast.error(t`Call forwarding update failed`, {
        ...TOAST,
        description: t`The carrier command was started, but we couldn't update your account settings. Please try again.`,
      });
    }
  };

  return {
    isDisabling,
    async onDisableForwarding(): Promise<void> {
      if (isDisabling) return;
      setIsDisabling(true);
      // Else its description would stay under the title of the next one.
      toast.dismiss(TOAST.id);
      await disable();
      setIsDisabling(false);
    },
    onContinue(): void {
      toast.dismiss(TOAST.id);
      router.navigate("/delete-account/what-to-expect");
    },
  };
}
