import { Pressable, View } from "react-native";
import { Text } from "./text";
import { useTheme } from "./theme";

const MAX_LABEL_SIZE = 18;

interface SegmentedPickerProps<Value extends string> {
  options: readonly { value: Value; label: string }[];
  value: Value;
  onValueChange: (value: Value) => void;
  /** The colour of the selected segment. */
  tint?: string;
}

/** A few options side by side, one of them chosen. */
export function SegmentedPicker<Value extends string>({
  options,
  value,
  onValueChange,
  tint,
}: SegmentedPickerProps<Value>) {
  const { background } = useTheme().tokens.colors;
  return (
    <View role="radiogroup" className="min-h-11 flex-row gap-0.5 self-stretch overflow-hidden rounded-full">
      {options.map((option) => {
        const selected = option.value === value;
        return (
          <Pressable
            key={option.value}
            role="radio"
            aria-checked={selected}
            onPress={() => onValueChange(option.value)}
            className="min-w-0 flex-1 basis-0 items-center justify-center bg-neutral-weak px-1.5 py-2 active:opacity-80"
            style={selected && { backgroundColor: tint ?? background.brand.stronger.enabled }}
          >
            <Text
              variant="bodySmNormal"
              maxFontSize={MAX_LABEL_SIZE}
              numberOfLines={2}
              className={`text-center ${selected ? "text-onbrand-stronger" : "text-neutral-strongest"}`}
            >
              {option.label}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}
