import { usePathname } from "expo-router";
import { ScrollView } from "react-native";
import { Text } from "#/src/design-system/text";

/**
 * Stands in a route file until the feature brings its screen. To put the screen there, replace the whole file:
 * `export { DialerScreen as default } from "#/src/features/dialer";`
 */
export function PlaceholderScreen({ title }: { title: string }) {
  return (
    <ScrollView className="flex-1" contentContainerClassName="grow items-center justify-center gap-3 p-6">
      <Text
        variant="ppmoriTitle2High"
        accessibilityRole="header"
        className="text-center text-neutral-strongest"
      >
        {title}
      </Text>
      <Text className="text-center text-neutral-weak">{usePathname()}</Text>
    </ScrollView>
  );
}
