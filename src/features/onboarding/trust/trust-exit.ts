import { t } from "@lingui/core/macro";
import { useRef, useState } from "react";
import { EXTERNAL_URLS, openWebView } from "#/src/foundation/external-links";
import { dismissKeyboard } from "#/src/platform/keyboard";
import { useBackNavigationLocked } from "../kit";
import { useController } from "../machine/flow";
import { type TrustScreen, useOnboardingAbandonmentNotification } from "./abandonment-reminder";

/** The first time the user goes back from a step, a dialog explains why its data is needed. */
export function useOnboardingTrustExitInterception() {
  const { onBack: leave } = useController();
  const isLocked = useBackNavigationLocked();
  const [modalVisible, setModalVisible] = useState(false);
  // Also in a ref, since a second press may come before the dialog is rendered.
  const isShowing = useRef(false);
  const isAcknowledged = useRef(false);

  const show = (visible: boolean) => {
    isShowing.current = visible;
    setModalVisible(visible);
  };

  return {
    modalVisible,
    onBack: () => {
      if (isShowing.current || isLocked) return;
      if (isAcknowledged.current) return leave();
      dismissKeyboard();
      show(true);
    },
    onContinueRegistration: () => show(false),
    /** After this, going back leaves the step without a dialog. */
    onAcknowledgeExit: () => {
      isAcknowledged.current = true;
      show(false);
    },
    onSupport: () => {
      show(false);
      openWebView(EXTERNAL_URLS.personalInformationCompliance, { title: t`FCC regulations` });
    },
  };
}

export function useOnboardingTrust(screen: TrustScreen) {
  useOnboardingAbandonmentNotification(screen);
  return useOnboardingTrustExitInterception();
}
