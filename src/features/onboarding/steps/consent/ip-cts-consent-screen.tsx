import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { View } from "react-native";
import { FormName } from "#/src/api/compliance-rules";
import { useComplianceFormId } from "#/src/api/queries/compliance";
import {
  getConsentStatement,
  getSignatureValidationError,
  normalizeSignature,
  SignatureLabel,
} from "#/src/features/compliance";
import { logger } from "#/src/foundation/logger";
import {
  ONBOARDING_FONT_CAPS,
  OnboardingFieldFeedback,
  OnboardingInput,
  OnboardingScreen,
  useOnboardingErrorReplay,
} from "../../kit";
import { useSend, useSnapshot } from "../../machine/flow";
import { getOnboardingApiErrorMessage } from "../../saves/error-message";
import { useHasRoomForTitle } from "../room-for-title";
import { useOnboardingConsentMutation } from "./consent-mutation";
import { OnboardingConsentStatementPanel, SIGNING_DELAY_MS } from "./statement-panel";

const STATEMENT = getConsentStatement(FormName.IP_CTS);

export function IpCtsConsentScreen() {
  const { t } = useLingui();
  const name = useSnapshot(({ context }) => context.name);
  /** Undefined until the user edits the suggested name. */
  const [typed, setTyped] = useState<string>();
  const signature = typed ?? name;
  const [error, setError] = useState<string>();
  const hasRoomForTitle = useHasRoomForTitle();
  const { formId, retry } = useComplianceFormId(FormName.IP_CTS);
  const { mutateAsync, isPending } = useOnboardingConsentMutation();
  const { replayKey, replayErrorFeedback } = useOnboardingErrorReplay();
  const sendConsent = useSend("SUBMIT.consent");
  const signatureName = normalizeSignature(signature);
  const canSign = formId !== undefined && signatureName !== "" && !isPending;

  const sign = async () => {
    if (formId === undefined || !canSign) return;
    const invalid = getSignatureValidationError(signature);
    setError(invalid);
    if (invalid) return replayErrorFeedback();
    try {
      await mutateAsync({ body: { form_id: formId, signature_name: signatureName, withdrew: false } });
      sendConsent();
    } catch (err) {
      logger.warn("[onboarding] consent submit failed", { err });
      setError(getOnboardingApiErrorMessage("signedConsent", err));
    }
  };

  return (
    <OnboardingScreen
      title={t`One last step`}
      titleVariant={hasRoomForTitle ? "default" : "compact"}
      titlePlacement={hasRoomForTitle ? "body" : "topBar"}
      subtitle={hasRoomForTitle ? t`We are required by the FCC to confirm your eligibility` : undefined}
      bodyOffset={hasRoomForTitle ? "compact" : "none"}
      fillBody
      keyboardAwareBody
      testID="onboarding.ip-cts-consent"
    >
      <OnboardingConsentStatementPanel
        statement={STATEMENT}
        className="flex-1"
        testIDBase="onboarding.ip-cts-consent"
      />
      <View className="gap-1 pt-4 pb-2" testID="onboarding.ip-cts-consent.signature-group">
        <SignatureLabel maxFontSize={ONBOARDING_FONT_CAPS.consentSignatureLabel} />
        <OnboardingFieldFeedback
          error={retry ? t`Couldn't load the consent form.` : error}
          replayKey={replayKey}
          errorTestID="onboarding.ip-cts-consent.error"
        >
          <OnboardingInput
            radius="xl"
            state={error ? "error" : undefined}
            testID="onboarding.ip-cts-consent.signature-field"
          >
            <OnboardingInput.Text
              value={signature}
              onChangeText={(text) => {
                setTyped(text);
                setError(undefined);
              }}
              onSubmitEditing={() => void sign()}
              selectTextOnFocus
              autoCapitalize="words"
              autoCorrect={false}
              spellCheck={false}
              inputMode="text"
              textContentType="name"
              autoComplete="name"
              importantForAutofill="noExcludeDescendants"
              placeholder={t`Alex Morgan`}
              accessibilityLabel={t`Your signature`}
              accessibilityHint={t`Sign by typing your full name to confirm consent.`}
              testID="onboarding.ip-cts-consent.signature"
            />
          </OnboardingInput>
        </OnboardingFieldFeedback>
      </View>
      <OnboardingScreen.PrimaryCta
        disabled={!retry && !canSign}
        loading={isPending}
        enterDelayMs={SIGNING_DELAY_MS}
        signs
        onPress={retry ?? (() => void sign())}
        testID="onboarding.ip-cts-consent.agree"
      >
        {retry ? t`Try again` : t`Sign & Continue`}
      </OnboardingScreen.PrimaryCta>
    </OnboardingScreen>
  );
}
