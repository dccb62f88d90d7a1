import { useRef, useState } from "react";
import type { InputProps, InputTextProps } from "#/src/design-system/input";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { useWindowSize } from "#/src/platform/window";
import { ONBOARDING_FONT_CAPS, OnboardingInput } from "../../kit";
import { offsetAfterDigits, readForeignNumber, readPhoneEdit } from "./phone-edit";

/** Limits the font size, so that a number and its country fit side by side even in a narrow window. */
const CHARACTERS_ACROSS = 16;

interface PhoneInputProps
  extends Omit<InputTextProps, "value" | "onChangeText" | "selection" | "onSelectionChange">,
    Pick<InputProps, "state" | "disabled" | "error"> {
  /** The formatted national number. */
  value: string;
  /** Called with the digits only, without the dial code. */
  onChangeText: (digits: string) => void;
  /** Called when the user enters a number with the dial code of another country. */
  onCountryDialed?: (countryCode: string) => void;
  countryFlag: string;
  dialCode: string;
  onCountryPress: () => void;
  countryAccessibilityLabel: string;
}

export function PhoneInput({
  value,
  onChangeText,
  onCountryDialed,
  countryFlag,
  dialCode,
  onCountryPress,
  countryAccessibilityLabel,
  state,
  disabled = false,
  error,
  testID,
  className,
  maxFontSize,
  ...fieldProps
}: PhoneInputProps) {
  const { width } = useWindowSize();
  const fontCap = maxFontSize ?? Math.min(ONBOARDING_FONT_CAPS.inputFieldText, width / CHARACTERS_ACROSS);
  const selection = useRef({ start: value.length, end: value.length });
  // Set after each edit, since formatting the number would move the cursor to the end.
  const [digitsBeforeCursor, setDigitsBeforeCursor] = useState<number>();
  const cursor = digitsBeforeCursor === undefined ? undefined : offsetAfterDigits(value, digitsBeforeCursor);

  /** The beginning of a dial code, until it is long enough to belong to a country. */
  const [begunDialCode, setBegunDialCode] = useState("");

  const handleChangeText = (text: string) => {
    const foreign = onCountryDialed && readForeignNumber(text, dialCode);
    setBegunDialCode(foreign && "begun" in foreign ? foreign.begun : "");
    if (foreign) {
      setDigitsBeforeCursor(undefined);
      if ("country" in foreign) onCountryDialed(foreign.country.code);
      return onChangeText("country" in foreign ? foreign.digits : "");
    }
    const edit = readPhoneEdit({ shown: value, selection: selection.current, text, dialCode });
    setDigitsBeforeCursor(edit.cursor < edit.digits.length ? edit.cursor : undefined);
    onChangeText(edit.digits);
  };

  return (
    <OnboardingInput state={state} disabled={disabled} error={error} testID={testID} className={className}>
      <Pressable
        role="button"
        accessibilityLabel={countryAccessibilityLabel}
        disabled={disabled}
        hitSlop={4}
        onPress={onCountryPress}
        className="flex-row items-center gap-2 self-stretch border-neutral-weak border-r pr-3 pl-4 active:opacity-60"
      >
        <Text variant="ppmoriBody1Normal" maxFontSize={fontCap}>
          {countryFlag}
        </Text>
        <Text variant="ppmoriBody1Normal" maxFontSize={fontCap} className="text-neutral-strongest">
          {dialCode}
        </Text>
      </Pressable>
      <OnboardingInput.Text
        value={begunDialCode || value}
        onChangeText={handleChangeText}
        selection={cursor === undefined ? undefined : { start: cursor, end: cursor }}
        onSelectionChange={({ nativeEvent }) => {
          selection.current = nativeEvent.selection;
          setDigitsBeforeCursor(undefined);
        }}
        keyboardType="phone-pad"
        inputMode="tel"
        numberOfLines={1}
        autoComplete="tel-national"
        importantForAutofill="yes"
        autoCorrect={false}
        autoCapitalize="none"
        textVariant="ppmoriBody1"
        maxFontSize={fontCap}
        testID={testID && `${testID}-text`}
        {...fieldProps}
      />
    </OnboardingInput>
  );
}
