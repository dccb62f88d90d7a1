import { useLingui } from "@lingui/react/macro";
import { useRef } from "react";
import type { TextInput } from "react-native";
import {
  OnboardingFieldFeedback,
  OnboardingInput,
  OnboardingScreen,
  useOnboardingDeferredInputFocus,
  useOnboardingErrorReplay,
} from "../../kit";
import { useOnboardingEmailController } from "./use-onboarding-email-controller";

export function EmailScreen() {
  const { t } = useLingui();
  const { email, handleEmailChange, error, errorKind, loading, submit } = useOnboardingEmailController();
  const { replayKey, replayErrorFeedback } = useOnboardingErrorReplay();
  const field = useRef<TextInput>(null);
  useOnboardingDeferredInputFocus(field);

  const handleSubmit = () => {
    if (errorKind === "validation") replayErrorFeedback();
    void submit();
  };

  return (
    <OnboardingScreen.Form title={t`What's your email?`} testID="onboarding.email">
      <OnboardingScreen.InputAnchor>
        <OnboardingFieldFeedback
          error={error}
          replayKey={replayKey}
          errorClassName="pt-3"
          errorTestID="onboarding.email.error"
        >
          <OnboardingInput state={error ? "error" : undefined} testID="onboarding.email.input.container">
            <OnboardingInput.Text
              ref={field}
              value={email}
              onChangeText={handleEmailChange}
              onSubmitEditing={handleSubmit}
              keyboardType="email-address"
              inputMode="email"
              autoComplete="email"
              textContentType="emailAddress"
              autoCapitalize="none"
              autoCorrect={false}
              spellCheck={false}
              placeholder={t`Enter your email address`}
              accessibilityLabel={t`Email address`}
              accessibilityHint={t`Enter your email address`}
              testID="onboarding.email.input"
            />
          </OnboardingInput>
        </OnboardingFieldFeedback>
      </OnboardingScreen.InputAnchor>
      <OnboardingScreen.PrimaryCta
        disabled={loading}
        loading={loading}
        onPress={handleSubmit}
        testID="onboarding.email.continue"
      >
        {t`Continue`}
      </OnboardingScreen.PrimaryCta>
    </OnboardingScreen.Form>
  );
}
