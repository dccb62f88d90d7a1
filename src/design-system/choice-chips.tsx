import { ScrollView, View } from "react-native";
import { Chip } from "./chip";
import { Pressable } from "./pressable";

const MAX_FONT_SIZE = 22;
const HUGS_CHIPS = { flexGrow: 0, flexShrink: 0 };

/** What a list shows, one of a few choices; they are scrolled where they don't fit beside each other. */
export const ChoiceChips = <Value extends string>({
  options,
  value,
  onChange,
}: {
  options: readonly { value: Value; label: string }[];
  value: Value;
  onChange: (value: Value) => void;
}) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    keyboardShouldPersistTaps="handled"
    style={HUGS_CHIPS}
  >
    <View role="radiogroup" className="flex-row gap-2 px-5 pb-2">
      {options.map((option) => {
        const isChosen = option.value === value;
        return (
          <Chip key={option.value} asChild state={isChosen ? "selected" : "default"}>
            <Pressable
              role="radio"
              aria-checked={isChosen}
              hitSlop={4}
              onPress={() => onChange(option.value)}
              className="min-w-14"
            >
              <Chip.Label maxFontSize={MAX_FONT_SIZE}>{option.label}</Chip.Label>
            </Pressable>
          </Chip>
        );
      })}
    </View>
  </ScrollView>
);
