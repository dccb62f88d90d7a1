import { useLingui } from "@lingui/react/macro";
import { FormName } from "#/src/api/compliance-rules";
import { VoiceGender } from "#/src/api/enums";
import { useSettings } from "#/src/api/queries/settings";
import { EXTERNAL_URLS, openWebView } from "#/src/foundation/external-links";
import { getCommunicationPreferenceForTarget, getServiceTypeLabels } from "../service-type";
import { useChangeConsentSheetTopPadding } from "../sheet-header";
import { useComplianceStep } from "./use-compliance-step";
import { useSaveAnswer } from "./use-save-answer";

export function useChangeServiceTypeController() {
  const { t } = useLingui();
  const { targetForm, hasSignatures, isSigned, pushStep, closeStack } = useComplianceStep();
  const lacksVoice = useSettings(({ voice_gender }) => !voice_gender).data ?? false;
  const saveAnswer = useSaveAnswer();
  const { currentService, targetService } = getServiceTypeLabels(targetForm);

  const handleChangePress = () => {
    if (!targetForm || !hasSignatures) return;
    const isCaptioned = targetForm === FormName.IP_CTS;
    const body = {
      communication_preference: getCommunicationPreferenceForTarget(targetForm),
      ...(isCaptioned && lacksVoice && { voice_gender: VoiceGender.NEUTRAL }),
    };
    // A failure closes the next step as well: it asks for the consent to a service that wasn't switched on.
    saveAnswer(body, closeStack);
    if (isSigned) closeStack();
    else pushStep(isCaptioned ? "sign-content" : "have-used-ip-relay", { targetForm });
  };

  return {
    targetForm,
    title: t`Change service type?`,
    body: targetForm
      ? t`Changing your communication preferences means changing your service type from ${currentService} to ${targetService}`
      : "",
    canChange: hasSignatures,
    closeStack,
    handleChangePress,
    handleLearnMorePress: () =>
      openWebView(EXTERNAL_URLS.serviceTypeDifference, { title: t`Frequently Asked Questions` }),
    topPadding: useChangeConsentSheetTopPadding(),
  };
}
