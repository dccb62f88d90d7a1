import { Trans, useLingui } from "@lingui/react/macro";
import { useRef } from "react";
import { type TextInput, View } from "react-native";
import Animated, { FadeIn, FadeOut } from "react-native-reanimated";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { unbroken } from "#/src/foundation/phone-numbers/phone-number";
import { PRESS_KEEPS_FOCUS } from "#/src/platform/keyboard";
import { OTP_LENGTH } from "../../auth/validators";
import {
  ONBOARDING_FONT_CAPS,
  OnboardingFieldFeedback,
  OnboardingScreen,
  useOnboardingDeferredInputFocus,
} from "../../kit";
import { DotsLoader } from "./dots-loader";
import { OtpInput } from "./otp-input";
import { useOnboardingOtpController } from "./use-onboarding-otp-controller";

const SWAP = { entering: FadeIn.duration(160), exiting: FadeOut.duration(120) };

interface ResendSectionProps {
  countdown: number;
  canResend: boolean;
  onResend: () => void;
}

function ResendSection({ countdown, canResend, onResend }: ResendSectionProps) {
  return (
    <View {...PRESS_KEEPS_FOCUS} className="items-center" testID="onboarding.otp.resend-section">
      <Text
        variant="ppmoriBody1Normal"
        maxFontSize={ONBOARDING_FONT_CAPS.didntReceiveCode}
        className="text-center text-neutral-strong"
      >
        <Trans>Didn't receive a code?</Trans>
      </Text>
      <Pressable
        role="button"
        disabled={!canResend}
        aria-disabled={!canResend}
        onPress={onResend}
        testID="onboarding.otp.resend"
        className="min-h-11 justify-center px-4 active:opacity-60"
      >
        <Text
          variant={canResend ? "ppmoriBody1High" : "ppmoriBody1Normal"}
          maxFontSize={ONBOARDING_FONT_CAPS.resendCta}
          className={canResend ? "text-secondary-stronger" : "text-neutral-weak"}
        >
          {countdown > 0 ? <Trans>Resend in {countdown}s</Trans> : <Trans>Resend</Trans>}
        </Text>
      </Pressable>
    </View>
  );
}

export function OtpScreen() {
  const { t } = useLingui();
  const {
    code,
    handleCodeChange,
    handleAutofillFallback,
    error,
    retry,
    verificationStatus,
    isSubmitting,
    phoneDisplay,
    resendCountdown,
    canResend,
    resendOtp,
  } = useOnboardingOtpController();
  const field = useRef<TextInput>(null);
  useOnboardingDeferredInputFocus(field);

  return (
    <OnboardingScreen.Form
      title={t`Enter verification code`}
      subtitle={
        <Text
          variant="ppmoriSubheadingRelaxed"
          maxFontSize={ONBOARDING_FONT_CAPS.screenSubtitle}
          className="text-neutral-strong"
        >
          <Trans>We sent a code to</Trans>{" "}
          <Text
            variant="ppmoriSubheadingHigh"
            maxFontSize={ONBOARDING_FONT_CAPS.screenSubtitle}
            className="text-neutral-strongest"
          >
            {unbroken(phoneDisplay)}
          </Text>
        </Text>
      }
      // The user can't go back while the code is being verified, since they may already be signed in.
      backDisabled={verificationStatus !== "idle"}
      testID="onboarding.otp"
    >
      <OnboardingScreen.InputAnchor>
        <View className="min-h-[109px]" testID="onboarding.otp.input-error-stack">
          <OnboardingFieldFeedback
            error={error}
            errorLayout="centeredFixedColumn"
            errorAction={retry && { label: t`Try again`, onPress: retry, testID: "onboarding.otp.try-again" }}
            errorClassName="pt-3"
            errorTestID="onboarding.otp.error"
          >
            <OtpInput
              ref={field}
              value={code}
              onChangeText={handleCodeChange}
              onAutofillFallback={handleAutofillFallback}
              length={OTP_LENGTH}
              state={error ? "error" : "default"}
              accessibilityLabel={t`Verification code`}
              accessibilityHint={t`Enter the four digit verification code`}
              testID="onboarding.otp.input"
            />
          </OnboardingFieldFeedback>
        </View>
      </OnboardingScreen.InputAnchor>
      <View className="min-h-[84px] items-center pt-3" testID="onboarding.otp.feedback-slot">
        {isSubmitting || verificationStatus === "verified" ? (
          <Animated.View key="status" {...SWAP} className="py-4" testID="onboarding.otp.submitting-status">
            <DotsLoader testID="onboarding.otp.dots-loader" />
          </Animated.View>
        ) : (
          <Animated.View key="resend" {...SWAP}>
            <ResendSection countdown={resendCountdown} canResend={canResend} onResend={resendOtp} />
          </Animated.View>
        )}
      </View>
    </OnboardingScreen.Form>
  );
}
