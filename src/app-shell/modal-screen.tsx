import { Trans } from "@lingui/react/macro";
import { StatusBar, View } from "react-native";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";

export function ModalScreen() {
  const { colorScheme } = useTheme();
  return (
    <View className="flex-1 items-center justify-center">
      <StatusBar barStyle={colorScheme === "dark" ? "light-content" : "dark-content"} />
      <Text variant="ppmoriTitle2High" className="text-neutral-strongest">
        <Trans>Modal</Trans>
      </Text>
    </View>
  );
}
