/*
 * Shows sample onboarding steps built from the kit's components with fixed texts. STEPS maps a
 * short key to a component, and each component gets one callback, onDone, for leaving the step.
 * The steps for name, phone and birthday share useDemoField: typing goes into its state, submit
 * checks the text, and the result either leaves the step or comes back as props for the feedback
 * and the input. The signature step takes text and focus from the same hook but does its own check
 * while rendering. The voice step acts out a save that can fail.
 */
import { type ComponentType, useRef, useState } from "react";
import { type TextInput, View } from "react-native";
import { Text } from "#/src/design-system/text";
import {
  ConsentStatementContent,
  ConsentStatementPanel,
  ConsentStatementPanelFrame,
  getConsentStatement,
  getSignatureValidationError,
} from "#/src/features/compliance";
import { useKeyboardVisible } from "#/src/platform/keyboard";
import { useWindowSize } from "#/src/platform/window";
import {
  COMPACT_LAYOUT_REFERENCE_HEIGHT,
  OnboardingFieldFeedback,
  OnboardingInput,
  OnboardingOutcomeSheet,
  OnboardingScreen,
  SettingsSelectionScreen,
  useOnboardingConsentStatementTextProps,
  useOnboardingDeferredInputFocus,
  useOnboardingErrorReplay,
} from "..";

/**
 * The callback takes no argument, so whoever mounts a step can't tell how it was left: confirming,
 * skipping, going back and closing a sheet all end in the same call.
 */
export interface DemoStepProps {
  onDone: () => void;
}

const NAME_ERROR = "Enter your full legal name as it appears on your ID.";

/**
 * Keeps the text and error of one field. The step spreads `feedback` on OnboardingFieldFeedback
 * and `input` on the text field, whose ref the deferred focus works through. An error belongs to
 * the text that was submitted: it appears only on submit and goes with the next change.
 */
function useDemoField(onDone: () => void, isValid: (text: string) => boolean, message: string) {
  const [text, setText] = useState("");
  const [error, setError] = useState<string | null>(null);
  const { replayKey, replayErrorFeedback } = useOnboardingErrorReplay();
  const ref = useRef<TextInput>(null);
  useOnboardingDeferredInputFocus(ref);
  return {
    text,
    error,
    submit() {
      if (isValid(text)) return onDone();
      // On a second try with the same text, setError gets the string it already holds and changes
      // nothing. Only the higher replay key makes the feedback play again, as its trigger then
      // starts with "1:" instead of "0:". The first failure needs no replay, since the error goes
      // from null to a text.
      if (error) replayErrorFeedback();
      setError(message);
    },
    feedback: { error, replayKey, errorClassName: "pt-3" },
    input: {
      ref,
      value: text,
      // Clearing the error on each change also rearms the feedback: its trigger falls back to
      // null, so the same message counts as new at the next failed submit.
      onChangeText: (next: string) => {
        setText(next);
        setError(null);
      },
    },
  };
}

/**
 * Looks for a space with other characters on both sides, so spaces at the ends don't count: "Sam "
 * and " Sam" fail, "Sam L" passes.
 */
const hasTwoWords = (text: string) => /\S\s+\S/.test(text);

/**
 * The button is disabled only while the field is empty, so a single word can be submitted and
 * shows the error. The keyboard's done key calls `submit` regardless of the button, and gives the
 * error for an empty field, too.
 */
function NameStep({ onDone }: DemoStepProps) {
  const { text, error, submit, feedback, input } = useDemoField(onDone, hasTwoWords, NAME_ERROR);
  return (
    <OnboardingScreen.Form
      title="What's your full name?"
      subtitle="As stated on your official ID"
      testID="demo.name"
    >
      <OnboardingScreen.InputAnchor>
        <OnboardingFieldFeedback {...feedback}>
          <OnboardingInput state={error ? "error" : undefined}>
            <OnboardingInput.Text
              {...input}
              placeholder="Enter your full name"
              accessibilityLabel="Name"
              returnKeyType="done"
              onSubmitEditing={submit}
            />
          </OnboardingInput>
        </OnboardingFieldFeedback>
      </OnboardingScreen.InputAnchor>
      <OnboardingScreen.PrimaryCta disabled={text === ""} onPress={submit} testID="demo.continue">
        Continue
      </OnboardingScreen.PrimaryCta>
    </OnboardingScreen.Form>
  );
}

/**
 * `feedback` is spread first, so the props after it win: the empty class removes the hook's
 * `pt-3`, since an overlaid row brings its own distance from the field.
 */
function PhoneStep({ onDone }: DemoStepProps) {
  const { error, submit, feedback, input } = useDemoField(
    onDone,
    (text) => text.length > 6,
    "Please enter a valid phone number.",
  );
  return (
    <OnboardingScreen.PhoneEntryForm
      title="What's your phone number?"
      subtitle="We'll text you a code to confirm that it's yours"
      testID="demo.phone"
    >
      <OnboardingScreen.InputAnchor>
        <OnboardingFieldFeedback
          {...feedback}
          errorClassName=""
          errorPlacement="overlay"
          errorLayout="centered"
        >
          <OnboardingInput state={error ? "error" : undefined}>
            <OnboardingInput.Text
              {...input}
              placeholder="(555) 000-0000"
              inputMode="tel"
              onSubmitEditing={submit}
            />
          </OnboardingInput>
        </OnboardingFieldFeedback>
      </OnboardingScreen.InputAnchor>
      <OnboardingScreen.PrimaryCta onPress={submit} enterDelayMs={290}>
        Send code
      </OnboardingScreen.PrimaryCta>
    </OnboardingScreen.PhoneEntryForm>
  );
}

/**
 * The check is for length alone, slashes included: "01/02/1990" has ten characters and passes,
 * "1/2/1990" has eight and shows the error.
 */
function BirthdayStep({ onDone }: DemoStepProps) {
  const { error, submit, feedback, input } = useDemoField(
    onDone,
    (text) => text.length === 10,
    "Enter a valid date of birth.",
  );
  return (
    <OnboardingScreen
      title="When were you born?"
      subtitle="The government asks for this to register you for the relay service"
      bodyOffset="inputAnchor"
      fillBody
      keyboardAwareBody
      dropSubtitleWhenKeyboardOpen
      onBack={onDone}
      testID="demo.birthday"
    >
      <OnboardingScreen.InputAnchor>
        <OnboardingFieldFeedback {...feedback} errorAction={{ label: "Why do you ask?", onPress: () => {} }}>
          <OnboardingInput state={error ? "error" : undefined}>
            <OnboardingInput.Text
              {...input}
              placeholder="MM/DD/YYYY"
              inputMode="numeric"
              onSubmitEditing={submit}
            />
          </OnboardingInput>
        </OnboardingFieldFeedback>
      </OnboardingScreen.InputAnchor>
      <OnboardingScreen.PrimaryCta onPress={submit}>Continue</OnboardingScreen.PrimaryCta>
    </OnboardingScreen>
  );
}

/**
 * The address is a constant, so there is nothing to check, and the button goes straight to
 * `onDone`.
 */
function AddressStep({ onDone }: DemoStepProps) {
  return (
    <OnboardingScreen.AddressLookup
      title="What's your home address?"
      subtitle="911 responders will be sent here"
      testID="demo.address"
    >
      <OnboardingScreen.InputAnchor>
        <OnboardingInput size="compact" radius="xl" borderTone="neutral">
          <OnboardingInput.Text placeholder="Start typing your address" clearable value="350 5th Ave" />
        </OnboardingInput>
      </OnboardingScreen.InputAnchor>
      <View className="mt-3 min-h-0 flex-1 items-center justify-center overflow-hidden rounded-2xl bg-neutral-weak">
        <Text>Suggestions end above the button</Text>
      </View>
      <OnboardingScreen.PrimaryCta labelRole="address" onPress={onDone}>
        Confirm address
      </OnboardingScreen.PrimaryCta>
    </OnboardingScreen.AddressLookup>
  );
}

const VOICES = [
  { value: "feminine", label: "Feminine", description: "A calm voice that speaks what you type" },
  { value: "masculine", label: "Masculine" },
  {
    value: "neutral",
    label: "Neutral",
    description: "Neither, and the one most people choose when they are asked to",
  },
] as const;

/**
 * Pressing and choosing are separate: `onPressStart` marks the option at once, while `onSelect`
 * runs the simulated save. After a failure the mark stays.
 */
function ChoiceStep({ onDone }: DemoStepProps) {
  const [selected, setSelected] = useState<string | null>(null);
  const [isPending, setPending] = useState(false);
  const [error, setError] = useState<string | null>(null);
  return (
    <SettingsSelectionScreen
      title="Which voice should speak for you?"
      subtitle="You can change it at any time"
      testID="demo.voice"
      options={VOICES}
      selected={selected}
      submitError={error}
      isPending={isPending}
      onPressStart={setSelected}
      onSelect={async (value) => {
        // The old error is cleared before the wait, so it isn't shown during a retry, and the same
        // message then appears as a new one.
        setPending(true);
        setError(null);
        await new Promise((resolve) => setTimeout(resolve, 600));
        setPending(false);
        // This option fails each time, so only another one leaves the step.
        if (value === "masculine") setError("We couldn't save your choice. Please try again.");
        else onDone();
      }}
    />
  );
}

const IntroStep = ({ onDone }: DemoStepProps) => (
  <OnboardingScreen.Intro
    filled
    fillBodyFooterClearance="full"
    title="Let's verify your identity"
    subtitle="The relay service is paid by the government"
    testID="demo.intro"
  >
    <View className="flex-1 items-center justify-center rounded-2xl bg-neutral-weak">
      <Text>The body fills the room</Text>
    </View>
    <OnboardingScreen.PrimaryCta onPress={onDone}>Continue</OnboardingScreen.PrimaryCta>
    <OnboardingScreen.SecondaryCta onPress={onDone}>Skip for now</OnboardingScreen.SecondaryCta>
  </OnboardingScreen.Intro>
);

/**
 * The hook is called inside the spread, which is allowed because it runs at each render without
 * condition.
 */
const Statement = () => (
  <ConsentStatementPanelFrame
    fadeSurface="transparentFills"
    className="mb-4 flex-1 rounded-[20px] bg-transparent-fills-thick"
    contentContainerClassName="px-4 py-3"
    testID="demo.statement"
  >
    <ConsentStatementContent
      statement={getConsentStatement("IP CTS")}
      className="p-0"
      {...useOnboardingConsentStatementTextProps()}
    />
  </ConsentStatementPanelFrame>
);

/**
 * Shows the result of the check while the user types. The `error` after the spread replaces the
 * hook's: an empty field shows no message, though the button is disabled whenever the check
 * returns one. A different message plays the feedback; the same one from letter to letter doesn't.
 */
function SignatureStep({ onDone }: DemoStepProps) {
  // Supplies the text, the ref and the focus. The check that accepts everything and the empty
  // message play no part, as `submit` isn't taken.
  const { text, error, feedback, input } = useDemoField(onDone, () => true, "");
  const message = getSignatureValidationError(text);
  // At a height of 640 with the keyboard open, the title moves into the top bar and the subtitle
  // goes; at 740 neither happens.
  const isLow = useWindowSize().height <= COMPACT_LAYOUT_REFERENCE_HEIGHT;
  // The keyboard hook has to stay left of `&&`. Behind `isLow` it would be skipped in a high
  // window, and a resize would change the number of hooks between renders, which React doesn't
  // allow.
  const compressed = useKeyboardVisible() && isLow;
  return (
    <OnboardingScreen
      title="One last step"
      titleVariant={compressed ? "compact" : "default"}
      titlePlacement={compressed ? "topBar" : "body"}
      subtitle={compressed ? undefined : "Please sign to confirm that you are eligible"}
      bodyOffset={compressed ? "none" : "compact"}
      fillBody
      keyboardAwareBody
      testID="demo.signature"
    >
      <Statement />
      <OnboardingFieldFeedback {...feedback} error={text ? message : null}>
        <OnboardingInput state={error ? "error" : undefined}>
          <OnboardingInput.Text {...input} placeholder="Your full name" textVariant="body1Italic" />
        </OnboardingInput>
      </OnboardingFieldFeedback>
      <OnboardingScreen.PrimaryCta disabled={message !== undefined} onPress={onDone}>
        I certify
      </OnboardingScreen.PrimaryCta>
    </OnboardingScreen>
  );
}

const ConsentStep = ({ onDone }: DemoStepProps) => (
  <OnboardingScreen.ConsentCompact
    title="One last step"
    titlePlacement="topBar"
    keyboardAwareBody={false}
    testID="demo.consent"
  >
    <ConsentStatementPanel statement={getConsentStatement("IP Relay")} fitToContent className="flex-1" />
    <OnboardingScreen.PrimaryCta onPress={onDone}>I confirm</OnboardingScreen.PrimaryCta>
  </OnboardingScreen.ConsentCompact>
);

/**
 * The sheet is presented as long as the step is mounted, so whoever handles `onDone` has to
 * replace the step. This variant has no close button, which leaves the two actions as ways out.
 */
const OutcomeStep = ({ onDone }: DemoStepProps) => (
  <OnboardingOutcomeSheet
    isPresented
    onDismissRequest={onDone}
    variant="vpn"
    title="Please turn off your VPN"
    body="We need to see which country you are in before we can give you a number."
    primary={{ label: "Try again", onPress: onDone }}
    secondary={{ label: "How to turn it off", onPress: onDone, trailingIconName: "open-in-new" }}
    testID="demo.outcome"
  />
);

/**
 * This variant has a close button, and with the main button disabled, that is the way to `onDone`.
 */
const WaitlistStep = ({ onDone }: DemoStepProps) => (
  <OnboardingOutcomeSheet
    isPresented
    onDismissRequest={onDone}
    variant="waitlist-eligible"
    title="We're not in your country yet"
    body="Leave your e-mail address and we'll tell you when we are."
    primary={{ label: "Join the waitlist", onPress: onDone, disabled: true }}
    testID="demo.waitlist"
  >
    <OnboardingInput borderTone="neutral">
      <OnboardingInput.Text placeholder="E-mail" />
    </OnboardingInput>
  </OnboardingOutcomeSheet>
);

interface DemoStep {
  Step: ComponentType<DemoStepProps>;
  hasInput?: boolean;
}

/**
 * The keys are plain strings to the type checker, so a misspelt one compiles and gives undefined
 * at run time.
 */
export const STEPS: Record<string, DemoStep> = {
  name: { Step: NameStep, hasInput: true },
  phone: { Step: PhoneStep, hasInput: true },
  birthday: { Step: BirthdayStep, hasInput: true },
  address: { Step: AddressStep, hasInput: true },
  voice: { Step: ChoiceStep },
  intro: { Step: IntroStep },
  signature: { Step: SignatureStep, hasInput: true },
  consent: { Step: ConsentStep },
  outcome: { Step: OutcomeStep },
  waitlist: { Step: WaitlistStep },
};
