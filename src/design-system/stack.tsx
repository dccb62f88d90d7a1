import { type NativeStackNavigationOptions, Stack } from "expo-router";

export { Stack };

/** The options of a screen that comes up as a bottom sheet over the one before. */
export const formSheet = (options: NativeStackNavigationOptions): NativeStackNavigationOptions => ({
  presentation: "formSheet",
  headerShown: false,
  ...options,
});
