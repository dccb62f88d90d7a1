import type { ReactNode } from "react";
import { View } from "react-native";
import { Text } from "../text";

/** One component's place in the gallery. */
export const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <View className="gap-4">
    <Text variant="ppmoriTitleHigh" className="text-neutral-strongest" accessibilityRole="header">
      {title}
    </Text>
    {children}
  </View>
);
