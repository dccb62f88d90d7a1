import type { ReactNode } from "react";
import { TextInput, View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { KeyArea } from "#/src/design-system/keypad/key";
import { useScaledTextStyle } from "#/src/design-system/text-scale";
import { PRESS_KEEPS_FOCUS } from "#/src/platform/keyboard";
import { InCallDialerProvider, useInCallDialer } from "./in-call-dialer-context";
import { CallButton, DeleteButton, DialerKeyButton, EmptyDialerKeyButton, Spacer } from "./key-buttons";
import { DIALER_KEY_ROWS } from "./keys";

const Root = ({ children }: { children?: ReactNode }) => (
  <View className={cn("gap-2", useInCallDialer().presentation.isExpanded && "flex-1")}>{children}</View>
);

function NumberDisplay() {
  const { displayValue, inputRef, onChangeText, presentation, tokens } = useInCallDialer();
  const { inputStyle, inputMaxFontSizeMultiplier } = presentation;
  return (
    <TextInput
      ref={inputRef}
      value={displayValue}
      onChangeText={onChangeText}
      accessibilityLabel="Phone number"
      accessibilityHint="Selects the phone number text without opening the keyboard"
      // "tel" would open the keyboard in spite of `showSoftInputOnFocus`.
      inputMode="none"
      keyboardType="phone-pad"
      autoComplete="tel"
      showSoftInputOnFocus={false}
      cursorColor={tokens.colors.icon.brand.strong}
      underlineColorAndroid="transparent"
      maxFontSizeMultiplier={inputMaxFontSizeMultiplier}
      className="min-h-11 w-full text-center text-neutral-strongest web:outline-none"
      style={useScaledTextStyle(inputStyle, inputMaxFontSizeMultiplier)}
    />
  );
}

function Keypad() {
  const { canDelete, presentation } = useInCallDialer();
  const { isExpanded } = presentation;
  return (
    <KeyArea {...PRESS_KEEPS_FOCUS} className={cn("items-center", isExpanded && "min-h-0 flex-1")}>
      <View
        className={cn("max-w-full", isExpanded ? "h-full justify-between" : "w-full gap-1.5")}
        // Five rows of round keys with room between them: in a low sheet they are smaller, never cut off.
        style={isExpanded && { aspectRatio: 0.62 }}
      >
        {DIALER_KEY_ROWS.map((row, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the rows never move
          <View key={index} className={cn("flex-row", isExpanded ? "gap-5" : "gap-1.5")}>
            {row.map(({ main, ...key }) =>
              main === null ? (
                <EmptyDialerKeyButton key="blank" />
              ) : (
                <DialerKeyButton key={main} main={main} {...key} />
              ),
            )}
          </View>
        ))}
        <View className={cn("flex-row", isExpanded ? "gap-5" : "gap-1.5")}>
          <Spacer />
          <CallButton />
          {canDelete ? <DeleteButton /> : <Spacer />}
        </View>
      </View>
    </KeyArea>
  );
}

/** A keypad for a further party. It sends no tones: those have a keypad of their own on the call's screen. */
export const InCallDialer = { Provider: InCallDialerProvider, Root, NumberDisplay, Keypad };
