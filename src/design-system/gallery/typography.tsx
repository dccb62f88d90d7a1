/*
 * Prints the name of every typography variant in that variant's own style. The list comes from the
 * definitions' keys, so a new variant shows up by itself.
 */
import { View } from "react-native";
import { Text, type TypographyVariant } from "../text";
import { typographyDefinitions } from "../tokens/typography";
import { Section } from "./section";

export default function TypographySection() {
  return (
    <Section title="Typography">
      <View className="gap-3">
        {(Object.keys(typographyDefinitions) as TypographyVariant[]).map((variant) => (
          <Text key={variant} variant={variant} className="text-neutral-stronger">
            {variant}
          </Text>
        ))}
      </View>
    </Section>
  );
}
