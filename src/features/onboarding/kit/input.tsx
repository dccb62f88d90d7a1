import { Input, type InputProps, type InputTextProps } from "#/src/design-system/input";
import { ONBOARDING_FONT_CAPS } from "./typography";

const OnboardingInputRoot = (props: InputProps) => (
  <Input size="onboarding" {...props} focusBorderTone="secondary" />
);

const OnboardingInputText = ({
  maxFontSize = ONBOARDING_FONT_CAPS.inputFieldText,
  ...props
}: InputTextProps) => (
  // "submit" keeps the keyboard open, while the user reads an error and on the way to the next field.
  <Input.Text maxFontSize={maxFontSize} submitBehavior="submit" {...props} />
);

OnboardingInputRoot.displayName = "OnboardingInput";
OnboardingInputText.displayName = "OnboardingInput.Text";

/** The app's text field as the steps of registration show it. */
export const OnboardingInput = Object.assign(OnboardingInputRoot, { Text: OnboardingInputText });
