import type { ReactNode } from "react";
import { View } from "react-native";
import { Text } from "../text";

/** One component's place in the gallery. */
export function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View className="gap-4 rounded-3xl bg-neutral-strong p-5">
      <Text variant="ppmoriSubheadingHigh" className="text-neutral-strongest" accessibilityRole="header">
        {title}
      </Text>
      {children}
    </View>
  );
}
