import { usePathname } from "expo-router";
import { ScrollView, Text } from "react-native";

/**
 * Stands in a route file until the feature brings its screen. To put the screen there, replace the whole file:
 * `export { DialerScreen as default } from "#/src/features/dialer";`
 */
export function PlaceholderScreen({ title }: { title: string }) {
  return (
    <ScrollView className="flex-1" contentContainerClassName="grow items-center justify-center gap-3 p-6">
      <Text accessibilityRole="header" className="text-center text-2xl font-semibold">
        {title}
      </Text>
      <Text className="text-center opacity-60">{usePathname()}</Text>
    </ScrollView>
  );
}
