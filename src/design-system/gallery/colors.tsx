/*
 * Draws round swatches grouped by colour, in the shade that belongs to the current scheme. Names
 * are sorted into groups once, when the module loads; rendering then picks the second entry of a
 * colour's pair for "dark" and the first for anything else.
 */
import { View } from "react-native";
import { Text } from "../text";
import { useTheme } from "../theme";
import { COLOR_GROUPS } from "../tokens/builders";
import { colors } from "../tokens/colors";
import type { ColorName } from "../tokens/types";
import { Section } from "./section";

/**
 * The hyphen in the prefix keeps a group from taking names that merely begin with the same
 * letters. A colour whose name fits no group gets no swatch.
 */
const GROUPS = COLOR_GROUPS.map((group) => ({
  group,
  names: (Object.keys(colors) as ColorName[]).filter((name) => name.startsWith(`${group}-`)),
}));

export default function ColorsSection() {
  const { colorScheme } = useTheme();
  return (
    <Section title="Colours">
      <View className="gap-4">
        {GROUPS.map(({ group, names }) => (
          <View key={group} className="gap-2">
            <Text variant="footnoteNormal" className="text-neutral-weak">
              {group}
            </Text>
            <View className="flex-row flex-wrap gap-1">
              {names.map((name) => (
                <View
                  key={name}
                  accessibilityLabel={name}
                  className="size-6 rounded-full border border-neutral-weaker"
                  style={{ backgroundColor: colors[name][colorScheme === "dark" ? 1 : 0] }}
                />
              ))}
            </View>
          </View>
        ))}
      </View>
    </Section>
  );
}
