import { type NativeStackNavigationOptions, Stack } from "expo-router";
import { headerBackButton, IS_IOS_26_PLUS } from "#/src/design-system/header";
import { useTheme } from "#/src/design-system/theme";

const detailsScreenOptions: NativeStackNavigationOptions = { headerShown: false };

/** The header over the details belongs to the tab's own stack: see `useDetailsHeaderOptions`. */
export const DetailsLayout = () => <Stack screenOptions={detailsScreenOptions} />;

/** The options of the screen "(details)" in the stack of each tab that has one. */
export function useDetailsHeaderOptions(): NativeStackNavigationOptions {
  const { colors } = useTheme().tokens;
  return {
    headerShown: true,
    headerTransparent: true,
    title: "",
    headerTintColor: colors.text.brand.strong,
    headerShadowVisible: false,
    headerBackVisible: IS_IOS_26_PLUS,
    headerBackButtonDisplayMode: "minimal",
    headerLeft: headerBackButton,
  };
}
