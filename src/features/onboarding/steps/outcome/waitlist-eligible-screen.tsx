/*
 * Shows the sheet on which a user from an unsupported country can join the waitlist.
 * `useWaitlistForm` owns the values, the checks and the request, while this code connects them to
 * two fields and one button. The keyboard leads through the form: "next" moves from the name to
 * the email, and "send" there calls the same `submit` as the button. Dismissing the sheet sends
 * `EXIT` to the machine.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import { useRef } from "react";
import { type TextInput, View } from "react-native";
import { Text } from "#/src/design-system/text";
import {
  ONBOARDING_FONT_CAPS,
  OnboardingFieldFeedback,
  OnboardingInput,
  OnboardingOutcomeSheet,
} from "../../kit";
import { useSend } from "../../machine/flow";
import { useWaitlistForm } from "./use-waitlist-form";

/**
 * Shared by both fields so that they look the same. `as const` keeps the literal types, such as
 * "compact", which would otherwise widen to string when the object is spread into the props.
 */
const FIELD = { size: "compact", radius: "xl", borderTone: "neutral", className: "bg-transparent" } as const;
const FIELD_TEXT = { textVariant: "ppmoriBody1", autoCorrect: false } as const;

export function AcquireWaitlistEligibleScreen() {
  const { t } = useLingui();
  const exit = useSend("EXIT");
  const { name, email, errors, isPending, canSubmit, handleNameChange, handleEmailChange, submit } =
    useWaitlistForm();
  // Lets the name field's "next" key move the focus to the email field. The optional call does
  // nothing while that field isn't mounted.
  const emailField = useRef<TextInput>(null);
  // One message is shown at a time, below the email field, even if it concerns the name. With both
  // fields empty the user first sees the name's error, and the email's once the name has been
  // edited. The red state of each field follows its own error, so both can be marked at once.
  const error = errors.name ?? errors.email ?? errors.request;

  // The button is disabled while a field's error stands, but not after a failed request, so that
  // can be sent again unchanged. The feedback's haptic is switched off while the name has an
  // error.
  return (
    <OnboardingOutcomeSheet
      isPresented
      onDismissRequest={() => exit()}
      variant="waitlist-eligible"
      title={t`We are not there yet.`}
      body={<WaitlistEligibleBody />}
      primary={{ label: t`Submit`, onPress: submit, disabled: !canSubmit, loading: isPending }}
      testID="onboarding.outcome.waitlist-eligible"
    >
      <View className="gap-4">
        <OnboardingInput {...FIELD} state={errors.name ? "error" : undefined}>
          <OnboardingInput.Text
            {...FIELD_TEXT}
            value={name}
            onChangeText={handleNameChange}
            onSubmitEditing={() => emailField.current?.focus()}
            returnKeyType="next"
            autoCapitalize="words"
            autoComplete="name"
            placeholder={t`Your name`}
            accessibilityLabel={t`Name`}
            accessibilityHint={t`Enter your full name for the waitlist.`}
            testID="onboarding.outcome.waitlist-eligible.name"
          />
        </OnboardingInput>
        {/* Keeps room for one line of error, so that nothing moves when it appears. */}
        <View className={error ? undefined : "pb-[26px]"}>
          <OnboardingFieldFeedback
            error={error}
            haptic={!errors.name}
            errorLayout="centered"
            errorClassName="pt-2"
            errorTestID="onboarding.outcome.waitlist-eligible.email-error"
          >
            <OnboardingInput {...FIELD} state={errors.email ? "error" : undefined}>
              <OnboardingInput.Text
                {...FIELD_TEXT}
                ref={emailField}
                value={email}
                onChangeText={handleEmailChange}
                onSubmitEditing={submit}
                returnKeyType="send"
                keyboardType="email-address"
                inputMode="email"
                autoCapitalize="none"
                autoComplete="email"
                placeholder={t`Your email`}
                accessibilityLabel={t`Email address`}
                accessibilityHint={t`Enter the email address we should use for waitlist updates.`}
                testID="onboarding.outcome.waitlist-eligible.email"
              />
            </OnboardingInput>
          </OnboardingFieldFeedback>
        </View>
      </View>
    </OnboardingOutcomeSheet>
  );
}

/**
 * The whole sentence is in one `Trans`, so translators can move the emphasised words to where
 * their language needs them. The explicit space is needed because JSX drops the line break before
 * the nested text. That text repeats the font cap, so both parts stop growing at the same size.
 */
const WaitlistEligibleBody = () => (
  <Text
    variant="body2Normal"
    maxFontSize={ONBOARDING_FONT_CAPS.screenSubtitle}
    className="text-center text-neutral-strong"
    testID="onboarding.outcome.waitlist-eligible.body"
  >
    <Trans>
      Unfortunately, we don’t support your country at the moment. To{" "}
      <Text
        variant="body2High"
        maxFontSize={ONBOARDING_FONT_CAPS.screenSubtitle}
        className="text-neutral-strong"
      >
        join our waitlist
      </Text>
      , please leave your name and email below.
    </Trans>
  </Text>
);
