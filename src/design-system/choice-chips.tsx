import { useEffect, useRef } from "react";
import { type LayoutRectangle, ScrollView, View } from "react-native";
import { useWindowSize } from "#/src/platform/window";
import { Chip } from "./chip";
import { Pressable } from "./pressable";

const MAX_FONT_SIZE = 22;
const HUGS_CHIPS = { flexGrow: 0, flexShrink: 0 };

/** What a list shows, one of a few choices; where they don't fit beside each other, the chosen one comes into view. */
export function ChoiceChips<Value extends string>({
  options,
  value,
  onChange,
}: {
  options: readonly { value: Value; label: string }[];
  value: Value;
  onChange: (value: Value) => void;
}) {
  const { width } = useWindowSize();
  const row = useRef<ScrollView>(null);
  const places = useRef(new Map<Value, LayoutRectangle>());
  useEffect(() => {
    const place = places.current.get(value);
    if (place) row.current?.scrollTo({ x: Math.max(0, place.x + (place.width - width) / 2) });
  }, [value, width]);
  return (
    <ScrollView
      ref={row}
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
                onLayout={({ nativeEvent }) => places.current.set(option.value, nativeEvent.layout)}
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
}
