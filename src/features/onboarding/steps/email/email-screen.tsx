import { useLingui } from "@lingui/react/macro";
import { OnboardingScreen, useOnboardingErrorReplay } from "../../kit";
import { TextEntry } from "../text-entry";
import { useOnboardingEmailController } from "./use-onboarding-email-controller";

export function EmailScreen() {
  const { t } = useLingui();
  const { email, handleEmailChange, error, errorKind, loading, submit } = useOnboardingEmailController();
  const { replayKey, replayErrorFeedback } = useOnboardingErrorReplay();

  return (
    <OnboardingScreen.Form title={t`What's your email?`} testID="onboarding.email">
      <TextEntry
        error={error}
        replayKey={replayKey}
        isSaving={loading}
        value={email}
        onChangeText={handleEmailChange}
        onSubmit={() => {
          if (errorKind === "validation") replayErrorFeedback();
          void submit();
        }}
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
        testID="onboarding.email"
      />
    </OnboardingScreen.Form>
  );
}
