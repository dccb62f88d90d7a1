/*
 * Shows chips as a grid of variants and states, followed by a row of floating chips with an icon
 * in each size. The chips are fixed examples: their state comes from the lists below, not from
 * presses.
 */
import { View } from "react-native";
import { Chip } from "../chip";
import { Section } from "./section";

/**
 * Four variants with three states each give 12 chips, one row to a variant. `as const` keeps the
 * entries as literal types, which a plain array would widen to `string`.
 */
const VARIANTS = ["neutral", "primary", "base", "ghost"] as const;
const STATES = ["default", "pressed", "selected"] as const;
const SIZES = ["sm", "md", "lg"] as const;

export default function ChipsSection() {
  return (
    <Section title="Chips">
      <View className="gap-3">
        {VARIANTS.map((variant) => (
          <View key={variant} className="flex-row flex-wrap gap-2">
            {STATES.map((state) => (
              <Chip key={state} variant={variant} state={state}>
                <Chip.Label>{state}</Chip.Label>
              </Chip>
            ))}
          </View>
        ))}
        <View className="flex-row flex-wrap items-center gap-2">
          {SIZES.map((size) => (
            <Chip key={size} size={size} variant="base" floating>
              <Chip.Icon name="star" />
              <Chip.Label>{size}</Chip.Label>
            </Chip>
          ))}
        </View>
      </View>
    </Section>
  );
}
