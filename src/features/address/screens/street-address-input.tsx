import { useLingui } from "@lingui/react/macro";
import type { ReactNode } from "react";
import { Input, type InputState, type InputTextProps } from "#/src/design-system/input";

interface StreetAddressInputProps
  extends Pick<
    InputTextProps,
    "ref" | "onChangeText" | "textVariant" | "maxFontSize" | "onFocus" | "onBlur" | "testID"
  > {
  value: string;
  state?: InputState;
  onSubmit: () => void;
  /** Stands at the field's end. */
  children?: ReactNode;
}

/** The field to search an address. With text in it, it always looks focused. */
export function StreetAddressInput({ value, state, onSubmit, children, ...props }: StreetAddressInputProps) {
  const { t } = useLingui();
  return (
    <Input radius="xl" borderTone="neutral" state={state ?? (value ? "focused" : undefined)}>
      <Input.Text
        {...props}
        value={value}
        placeholder={t`123 Park St, Chicago, IL`}
        clearable
        clearAccessibilityLabel={t`Clear street address`}
        autoCorrect={false}
        spellCheck={false}
        returnKeyType="done"
        enablesReturnKeyAutomatically
        // Enter leaves the focus here: the screen moves it, once it knows whether the text was found.
        submitBehavior="submit"
        onSubmitEditing={onSubmit}
        accessibilityLabel={t`Street address`}
        accessibilityHint={t`Type your street address; suggestions appear below.`}
      />
      {children}
    </Input>
  );
}
