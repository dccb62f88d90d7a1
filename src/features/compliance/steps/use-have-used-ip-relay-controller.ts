/*
 * Drives the step that asks about IP Relay: an answer is saved in the background while the flow
 * moves straight on to signing. Presses do nothing until the target form and the signatures are
 * known.
 */
import { useLingui } from "@lingui/react/macro";
import { EXTERNAL_URLS, openWebView } from "#/src/foundation/external-links";
import { useCloseWhenSigned, useComplianceStep } from "./use-compliance-step";
import { useSaveAnswer } from "./use-save-answer";

export const USED_IP_RELAY_VALUES = { yes: "yes", no: "no", notSure: "not-sure" } as const;
type UsedIpRelay = (typeof USED_IP_RELAY_VALUES)[keyof typeof USED_IP_RELAY_VALUES];

export function useHaveUsedIpRelayController() {
  const { t } = useLingui();
  const { targetForm, hasSignatures, isSigned, pushStep, closeStack } = useComplianceStep();
  const saveAnswer = useSaveAnswer();
  useCloseWhenSigned(isSigned);

  return {
    targetForm,
    closeStack,
    handleOptionPress: (answer: UsedIpRelay) => () => {
      if (!targetForm || !hasSignatures) return;
      // The form may have been signed elsewhere, so there is nothing left to ask.
      if (isSigned) return closeStack();
      saveAnswer({ used_ip_relay: answer });
      pushStep("sign-content", { targetForm });
    },
    handleLearnMorePress: () => openWebView(EXTERNAL_URLS.ipRelayHelp, { title: t`IP Relay` }),
  };
}
