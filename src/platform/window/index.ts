import { AccessibilityInfo, StatusBar, useColorScheme, useWindowDimensions } from "react-native";
import { useReducedMotion as useReducedMotionAtStart } from "react-native-reanimated";
import { initialWindowMetrics, useSafeAreaInsets } from "react-native-safe-area-context";
import { create } from "zustand";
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

const useMotion = create<{ isReduced?: boolean }>()(() => ({}));
AccessibilityInfo.addEventListener("reduceMotionChanged", (isReduced) => useMotion.setState({ isReduced }));

export function useReducedMotion(): boolean {
  const atStart = useReducedMotionAtStart();
  return useMotion(({ isReduced }) => isReduced) ?? atStart;
}

export const getInitialInsets = (): Insets | undefined => initialWindowMetrics?.insets;
export const getStatusBarHeight = (): number | undefined => StatusBar.currentHeight;
