import { ActivityIndicator, View } from "react-native";
import { useTheme } from "#/src/design-system/theme";

export const Waiting = () => (
  <View className="flex-1 items-center justify-center">
    <ActivityIndicator
      size="large"
      role="progressbar"
      color={useTheme().tokens.colors.icon.neutral.stronger}
    />
  </View>
);
