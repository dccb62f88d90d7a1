import type { NativeStackNavigationOptions } from "expo-router";

/** The phone's stack wants the first, a browser's knows only the second. */
export const noBackButton: NativeStackNavigationOptions = {
  headerBackVisible: false,
  headerLeft: () => null,
};
