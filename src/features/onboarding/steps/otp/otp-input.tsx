import { type Ref, useState } from "react";
import { TextInput, View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { Text } from "#/src/design-system/text";
import { digitsOf } from "../digits";
import { OtpCell } from "./otp-cell";

/** Some keyboards insert the code from a text message as if it were one key. */
const CODE_AS_KEY = /^(\W*\d){2,}\W*$/;

interface OtpInputProps {
  value: string;
  /** `code` has at most `length` digits. `rest` are the digits after them, if a longer code was pasted. */
  onChangeText: (code: string, rest: string) => void;
  onAutofillFallback?: () => void;
  length?: number;
  state?: "default" | "error" | "success";
  disabled?: boolean;
  error?: string;
  autoFocus?: boolean;
  accessibilityLabel?: string;
  accessibilityHint?: string;
  className?: string;
  testID?: string;
  ref?: Ref<TextInput>;
}

/** Reads the code after a change. Digits added to a complete code, or a complete code added at once, replace it. */
export function readCode(current: string, text: string, length: number): [code: string, rest: string] {
  const digits = digitsOf(text);
  const added = digits.startsWith(current) ? digits.slice(current.length) : "";
  const startsAnew = added.length >= length || (added && current.length === length);
  const read = startsAnew ? added : digits;
  return [read.slice(0, length), read.slice(length)];
}

/** Shows one cell for each digit. The user types in a transparent text field that lies over the cells. */
export function OtpInput({
  value,
  onChangeText,
  onAutofillFallback,
  length = 6,
  state = "default",
  disabled = false,
  error,
  autoFocus = false,
  accessibilityLabel,
  accessibilityHint,
  className,
  testID,
  ref,
}: OtpInputProps) {
  const [isFocused, setFocused] = useState(false);
  const digits = digitsOf(value).slice(0, length);
  const activeIndex = isFocused && !disabled ? Math.min(digits.length, length - 1) : undefined;

  return (
    <View testID={testID} className={cn("items-center gap-2", className)}>
      <View className="flex-row justify-center gap-3">
        {Array.from({ length }, (_, index) => `otp-input-cell-${index}`).map((key, index) => (
          <OtpCell
            key={key}
            char={digits.charAt(index)}
            index={index}
            isActive={index === activeIndex}
            isComplete={digits.length === length}
            errorMode={state === "error"}
            successMode={state === "success"}
            disabled={disabled}
            testID={testID && `${testID}-cell-${index}`}
          />
        ))}
        <TextInput
          ref={ref}
          value={digits}
          onChangeText={(text) => onChangeText(...readCode(digits, text, length))}
          onKeyPress={({ nativeEvent: { key } }) => {
            if (!CODE_AS_KEY.test(key)) return;
            onAutofillFallback?.();
            onChangeText(...readCode(digits, key, length));
          }}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          editable={!disabled}
          autoFocus={autoFocus}
          keyboardType="number-pad"
          inputMode="numeric"
          textContentType="oneTimeCode"
          autoComplete="one-time-code"
          caretHidden
          selectionColor="transparent"
          underlineColorAndroid="transparent"
          accessibilityLabel={accessibilityLabel}
          accessibilityHint={accessibilityHint}
          testID={testID && `${testID}-input`}
          // The letters are so small that the user can't set the cursor between two digits.
          className="absolute inset-0 p-0 text-[1px] text-transparent opacity-[0.02] web:outline-none"
        />
      </View>
      {error ? (
        <Text
          variant="caption1Normal"
          accessibilityRole="alert"
          accessibilityLiveRegion="assertive"
          className="text-center text-danger-stronger"
        >
          {error}
        </Text>
      ) : null}
    </View>
  );
}
