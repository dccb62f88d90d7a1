import { Pressable, View } from "react-native";
import { playSelectionHaptic } from "#/src/design-system/haptics";
import { Text } from "#/src/design-system/text";

const ROWS = [
  ["1", "2", "3"],
  ["4", "5", "6"],
  ["7", "8", "9"],
  ["*", "0", "#"],
];

interface ToneKeypadProps {
  info: string;
  disabled: boolean;
  onDigit: (digit: string) => void;
}

export const ToneKeypad = ({ info, disabled, onDigit }: ToneKeypadProps) => (
  <View className="gap-2">
    <Text variant="footnoteNormal" maxFontSize={18} className="text-center text-neutral-strong">
      {info}
    </Text>
    {ROWS.map((row) => (
      <View key={row[0]} className="flex-row gap-2">
        {row.map((digit) => (
          <Pressable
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
            <Text variant="title2Normal" maxFontSize={32} className="text-neutral-strongest">
              {digit}
            </Text>
          </Pressable>
        ))}
      </View>
    ))}
  </View>
);
