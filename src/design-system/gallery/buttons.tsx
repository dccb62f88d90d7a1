/*
 * Shows the button in every listed variant and size, then disabled, loading and stretched to the
 * full width. Only the row of variants reacts to a press: it switches those buttons to their
 * loading look, while the others have fixed props.
 */
import { useState } from "react";
import { View } from "react-native";
import { Button, type ButtonSize, type ButtonVariant } from "../button";
import { Icon } from "../icon";
import { Text } from "../text";
import { Section } from "./section";

/**
 * Each name is passed as the variant and also serves as the key and the label, so a new entry
 * needs no other change here.
 */
const VARIANTS: ButtonVariant[] = ["primary", "secondary", "neutral", "naked", "grey", "red", "green"];
const SIZES: ButtonSize[] = ["lg", "md", "sm"];

export default function ButtonsSection() {
  // One flag for the whole row: pressing any variant puts all seven into loading together. Nothing
  // sets it back, so the look stays until the section is mounted again.
  const [loading, setLoading] = useState(false);
  return (
    <Section title="Buttons">
      <View className="gap-5">
        <View className="flex-row flex-wrap gap-3">
          {VARIANTS.map((variant) => (
            <Button key={variant} variant={variant} loading={loading} onPress={() => setLoading(true)}>
              <Text variant="ppmoriBody2High">{variant}</Text>
            </Button>
          ))}
        </View>
        <View className="flex-row flex-wrap items-center gap-3">
          {SIZES.map((size) => (
            <Button key={size} size={size}>
              <Icon name="phone" className="size-5" />
              <Text variant="ppmoriBody2High">Call</Text>
            </Button>
          ))}
        </View>
        <View className="flex-row flex-wrap gap-3">
          <Button disabled>
            <Text variant="ppmoriBody2High">Disabled</Text>
          </Button>
          <Button loading>
            <Text variant="ppmoriBody2High">Loading</Text>
          </Button>
        </View>
        <Button size="lg" className="w-full">
          <Text variant="ppmoriBody2High">Continue</Text>
        </Button>
      </View>
    </Section>
  );
}
