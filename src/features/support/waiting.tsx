import { View } from "react-native";
import { Spinner } from "#/src/design-system/spinner";
import { useTheme } from "#/src/design-system/theme";

export const Waiting = () => (
  <View className="flex-1 items-center justify-center">
    <Spinner size="large" color={useTheme().tokens.colors.icon.neutral.stronger} />
  </View>
);
