import { StatusBar, useColorScheme, useWindowDimensions } from "react-native";
import { useReducedMotion as useReducedMotionSetting } from "react-native-reanimated";
import { initialWindowMetrics, useSafeAreaInsets } from "react-native-safe-area-context";
import type { Insets, PhoneWindow } from "./contract";

export type { Insets, PhoneWindow };

export function useWindowSize(): Pick<PhoneWindow, "width" | "height"> {
  const { width, height } = useWindowDimensions();
  return { width, height };
}

export const useFontScale = (): number => useWindowDimensions().fontScale;

export function useColorSchemeSetting(): PhoneWindow["colorScheme"] {
  const scheme = useColorScheme();
  return scheme === "light" || scheme === "dark" ? scheme : null;
}

export const useInsets = (): Insets => useSafeAreaInsets();
export const useReducedMotion = (): boolean => useReducedMotionSetting();

export const getInitialInsets = (): Insets | undefined => initialWindowMetrics?.insets;
export const getStatusBarHeight = (): number | undefined => StatusBar.currentHeight;
