import { View } from "react-native";
import { playSelectionHaptic } from "#/src/design-system/haptics";
import { Key, KeyArea } from "#/src/design-system/keypad/key";
import { KEYPAD_ROWS } from "#/src/design-system/keypad/keys";
import { Text } from "#/src/design-system/text";

interface ToneKeypadProps {
  info: string;
  disabled: boolean;
  onDigit: (digit: string) => void;
}

export const ToneKeypad = ({ info, disabled, onDigit }: ToneKeypadProps) => (
  <KeyArea className="gap-2">
    <Text variant="footnoteNormal" maxFontSize={18} className="text-center text-neutral-strong">
      {info}
    </Text>
    {KEYPAD_ROWS.map((row) => (
      <View key={row[0]?.main} className="flex-row gap-2">
        {row.map(({ main: digit, subtitle }) => (
          <Key
            key={digit}
            role="button"
            accessibilityLabel={digit}
            disabled={disabled}
            onPress={() => {
              playSelectionHaptic();
              onDigit(digit);
            }}
            className="h-13 flex-1 items-center justify-center rounded-2xl bg-neutral-weak active:bg-brand-weakest-tap disabled:opacity-40"
          >
            <Text variant="title2Normal" maxFontSize={28} className="text-neutral-strongest">
              {digit}
            </Text>
            {/* Phone menus may ask for the letters of a name, but never for "+". */}
            {subtitle && subtitle !== "+" ? (
              <Text
                aria-hidden
                variant="caption2Normal"
                maxFontSize={13}
                className="-mt-1 text-neutral-strong tracking-widest"
              >
                {subtitle}
              </Text>
            ) : null}
          </Key>
        ))}
      </View>
    ))}
  </KeyArea>
);
