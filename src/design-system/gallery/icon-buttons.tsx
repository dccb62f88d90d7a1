/*
 * Shows the icon button in its variants, unselected and selected, and below them its sizes, its
 * loading and disabled states and the ready-made back and close buttons. One boolean drives the
 * toggles: pressing a button in either of the two variant rows flips the whole second row, while
 * the first row stays unselected for comparison.
 */
import { useState } from "react";
import { View } from "react-native";
import { CloseButton } from "../close-button";
import { BackChevron } from "../header";
import { Icon } from "../icon";
import { IconButton, type IconButtonVariant } from "../icon-button";
import { Section } from "./section";

/**
 * The type checks that these names are variants but not that the list is complete, so a new
 * variant has to be added here by hand to be shown.
 */
const VARIANTS: IconButtonVariant[] = ["primary", "neutral", "naked", "grey", "red", "green"];

export default function IconButtonsSection() {
  const [selected, setSelected] = useState(true);
  // Once the second row is switched off, both rows hold false, so the value could not serve as a
  // key; the position can.
  return (
    <Section title="Icon buttons">
      <View className="gap-4">
        {[false, selected].map((isSelected, row) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the rows never move
          <View key={row} className="flex-row flex-wrap gap-3">
            {VARIANTS.map((variant) => (
              <IconButton
                key={variant}
                variant={variant}
                aria-label={variant}
                selected={isSelected}
                onPress={() => setSelected((now) => !now)}
              >
                <Icon name="phone" className="size-5" />
              </IconButton>
            ))}
          </View>
        ))}
        <View className="flex-row flex-wrap items-center gap-3">
          <IconButton size="sm" aria-label="Small">
            <Icon name="phone" className="size-4" />
          </IconButton>
          <IconButton size="lg" variant="green" aria-label="Large">
            <Icon name="phone-filled" className="size-8" />
          </IconButton>
          <IconButton loading aria-label="Loading" />
          <IconButton disabled aria-label="Disabled">
            <Icon name="phone" className="size-5" />
          </IconButton>
          <BackChevron />
          <CloseButton />
        </View>
      </View>
    </Section>
  );
}
