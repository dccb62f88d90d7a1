import { useLingui } from "@lingui/react/macro";
import { useRef, useState } from "react";
import { type TextInput, View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import {
  COMPACT_LAYOUT_COMPRESSED_THRESHOLD,
  ONBOARDING_FONT_CAPS,
  OnboardingFieldFeedback,
  OnboardingInput,
  OnboardingScreen,
  useCompactLayout,
  useOnboardingDeferredInputFocus,
} from "../../kit";
import { useOnboardingTrust } from "../../trust/trust-exit";
import { OnboardingTrustExitModal } from "../../trust/trust-exit-modal";
import { digitsOf } from "../digits";
import { FieldWithNote } from "../field-with-note";
import { useHasRoomForTitle } from "../room-for-title";
import { useSsnSubmit } from "./use-ssn-submit";

const LENGTH = 4;
/** Leaves room for the field in the narrowest windows. */
const MASK_MAX_FONT_SIZE = 34;
/** No social security number ends in these digits. */
const IMPOSSIBLE = "0000";

function PrivacyNote() {
  const { t } = useLingui();
  return (
    <View className="flex-row items-center gap-2 pb-2" testID="onboarding.ssn.info">
      <MavuIcon name="lock" size={20} className="text-icon-neutral-strong" />
      <Text
        variant="footnoteNormal"
        maxFontSize={ONBOARDING_FONT_CAPS.ssnDisclaimer}
        className="flex-1 text-neutral-strong"
      >
        {t`Encrypted and never stored in plain text. Required by the FCC - not used for credit checks.`}
      </Text>
    </View>
  );
}

export function SsnScreen() {
  const { t } = useLingui();
  const [digits, setDigits] = useState("");
  const { run, isPending, submitError, clearError } = useSsnSubmit();
  const { modalVisible, onBack, onContinueRegistration, onAcknowledgeExit, onSupport } =
    useOnboardingTrust("ssn");
  const compressed = useCompactLayout().spacingFactor < COMPACT_LAYOUT_COMPRESSED_THRESHOLD;
  const hasRoomForTitle = useHasRoomForTitle();
  const field = useRef<TextInput>(null);
  useOnboardingDeferredInputFocus(field);

  const localError = digits === IMPOSSIBLE ? t`Enter a valid SSN.` : undefined;
  const error = submitError ?? localError;
  const canSubmit = digits.length === LENGTH && !localError && !isPending;
  // The error takes the place of a button that couldn't be pressed anyway.
  const leavesOutButton = compressed && Boolean(localError) && !submitError;

  const handleChange = (text: string) => {
    setDigits(digitsOf(text).slice(0, LENGTH));
    clearError();
  };

  const submit = () => {
    if (canSubmit) void run(digits);
  };

  return (
    <>
      <OnboardingScreen
        title={t`Last 4 digits of your Social Security Number`}
        titleVariant={hasRoomForTitle ? "default" : "compact"}
        bodyOffset="compact"
        fillBody
        keyboardAwareBody
        keyboardAwareBodyClearance={leavesOutButton ? "keyboard" : "dock"}
        onBack={onBack}
        testID="onboarding.ssn"
      >
        <FieldWithNote note={<PrivacyNote />}>
          <View
            className={cn("min-h-0 flex-1 justify-center", compressed && "-top-3")}
            testID="onboarding.ssn.field"
          >
            {/* As high as the error, so that the field stays in the middle while there is room. */}
            {error ? <View className="h-[26px] shrink" /> : null}
            <OnboardingFieldFeedback
              error={error}
              feedbackError={submitError ?? null}
              errorLayout={compressed && error ? "centeredFixedColumn" : "centered"}
              errorClassName="pt-2"
              errorTestID="onboarding.ssn.error"
            >
              <View className="flex-row items-center justify-center gap-2">
                <Text
                  variant="title1Normal"
                  accessible={false}
                  aria-hidden
                  numberOfLines={1}
                  maxFontSize={MASK_MAX_FONT_SIZE}
                  className="text-neutral-weak"
                >
                  XXX - XX -
                </Text>
                <OnboardingInput
                  state={error ? "error" : undefined}
                  className="w-[73px]"
                  testID="onboarding.ssn.input-field"
                >
                  <OnboardingInput.Text
                    ref={field}
                    value={digits}
                    onChangeText={handleChange}
                    onSubmitEditing={submit}
                    keyboardType="number-pad"
                    inputMode="numeric"
                    maxLength={LENGTH}
                    secureTextEntry
                    textContentType="none"
                    autoComplete="off"
                    importantForAutofill="noExcludeDescendants"
                    accessibilityLabel={t`Last four digits of your social security number`}
                    accessibilityHint={t`Enter the last four digits.`}
                    className="px-0 text-center"
                    testID="onboarding.ssn.input"
                  />
                </OnboardingInput>
              </View>
            </OnboardingFieldFeedback>
          </View>
        </FieldWithNote>
        {leavesOutButton ? null : (
          <OnboardingScreen.PrimaryCta
            disabled={!canSubmit}
            loading={isPending}
            onPress={submit}
            testID="onboarding.ssn.continue"
          >
            {t`Continue`}
          </OnboardingScreen.PrimaryCta>
        )}
      </OnboardingScreen>
      <OnboardingTrustExitModal
        visible={modalVisible}
        onContinue={onContinueRegistration}
        onAcknowledgeExit={onAcknowledgeExit}
        onSupport={onSupport}
      />
    </>
  );
}
