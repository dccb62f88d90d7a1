import { View } from "react-native";
import { Chip } from "#/src/design-system/chip";
import { Pressable } from "#/src/design-system/pressable";
import type { MavuRecentsListAndroidViewProps, RecentsFilter } from "./contract";

export function FilterChips({
  filter,
  strings,
  onFilterChange,
}: Pick<MavuRecentsListAndroidViewProps, "filter" | "strings" | "onFilterChange">) {
  const filters: [RecentsFilter, string][] = [
    ["all", strings.filterAll],
    ["missed", strings.filterMissed],
    ["spam", strings.filterSpam],
  ];
  return (
    <View role="radiogroup" className="flex-row gap-2 px-5 pb-2">
      {filters.map(([value, label]) => (
        <Chip key={value} asChild state={value === filter ? "selected" : "default"}>
          <Pressable
            role="radio"
            aria-checked={value === filter}
            hitSlop={4}
            onPress={() => onFilterChange({ filter: value })}
            className="min-w-14"
          >
            <Chip.Label maxFontSize={22}>{label}</Chip.Label>
          </Pressable>
        </Chip>
      ))}
    </View>
  );
}
