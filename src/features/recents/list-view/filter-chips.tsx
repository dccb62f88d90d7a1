import { ChoiceChips } from "#/src/design-system/choice-chips";
import type { MavuRecentsListAndroidViewProps } from "./contract";

export const FilterChips = ({
  filter,
  strings,
  onFilterChange,
}: Pick<MavuRecentsListAndroidViewProps, "filter" | "strings" | "onFilterChange">) => (
  <ChoiceChips
    options={[
      { value: "all", label: strings.filterAll },
      { value: "missed", label: strings.filterMissed },
      { value: "spam", label: strings.filterSpam },
    ]}
    value={filter}
    onChange={(value) => onFilterChange({ filter: value })}
  />
);
