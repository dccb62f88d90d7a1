import { useLingui } from "@lingui/react/macro";
import { useRef } from "react";
import type { TextInput } from "react-native";
import { useAuthFlow } from "../../auth/auth-flow";
import {
  ONBOARDING_INPUT_FOCUS_DELAY_MS,
  OnboardingFieldFeedback,
  OnboardingScreen,
  useOnboardingDeferredInputFocus,
  useOnboardingErrorReplay,
} from "../../kit";
import { PhoneInput } from "./phone-input";
import { useOnboardingPhoneController } from "./use-onboarding-phone-controller";

export function PhoneScreen() {
  const { t } = useLingui();
  const { phone, handlePhoneChange, country, dialCode, error, loading, openCountryPicker, submit } =
    useOnboardingPhoneController();
  const { setCountryCode } = useAuthFlow();
  const { replayKey, replayErrorFeedback } = useOnboardingErrorReplay();
  const field = useRef<TextInput>(null);
  useOnboardingDeferredInputFocus(field);
  const countryName = country?.name ?? t`United States`;
  const countryDialCode = dialCode;

  const handleSubmit = () => {
    if (error) replayErrorFeedback();
    void submit();
  };

  return (
    <OnboardingScreen.PhoneEntryForm
      title={t`What's your\nphone number?`}
      subtitle={t`We'll send you a verification code`}
      testID="onboarding.phone"
    >
      <OnboardingScreen.InputAnchor testID="onboarding.phone.input-anchor">
        <OnboardingFieldFeedback
          error={error}
          replayKey={replayKey}
          errorLayout="centeredFixedColumn"
          errorClassName="pt-3"
          errorTestID="onboarding.phone.error"
        >
          <PhoneInput
            ref={field}
            value={phone}
            onChangeText={handlePhoneChange}
            onCountryDialed={setCountryCode}
            countryFlag={country?.flag ?? "🇺🇸"}
            dialCode={dialCode}
            onCountryPress={openCountryPicker}
            countryAccessibilityLabel={t`Change country, currently ${countryName}, ${countryDialCode}`}
            state={error ? "error" : undefined}
            placeholder={t`Your phone number`}
            accessibilityLabel={t`Phone number`}
            accessibilityHint={t`Enter your phone number to receive a verification code`}
            spellCheck={false}
            onSubmitEditing={handleSubmit}
            testID="onboarding.phone.input"
          />
        </OnboardingFieldFeedback>
      </OnboardingScreen.InputAnchor>
      <OnboardingScreen.PrimaryCta
        disabled={loading}
        loading={loading}
        enterDelayMs={ONBOARDING_INPUT_FOCUS_DELAY_MS}
        onPress={handleSubmit}
        testID="onboarding.phone.continue"
      >
        {t`Continue`}
      </OnboardingScreen.PrimaryCta>
    </OnboardingScreen.PhoneEntryForm>
  );
}
