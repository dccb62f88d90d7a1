import { StyleSheet, View } from "react-native";
import type { OverlayWindowProps } from "#/src/design-system/overlay-window";
import { useRegisterBackNavigationLock } from "./back-navigation";

/** Covers its screen alone, so that the help and the support chat open above it; nobody goes back from under it. */
export function ScreenWindow({ children }: OverlayWindowProps) {
  useRegisterBackNavigationLock(true);
  return <View style={StyleSheet.absoluteFill}>{children}</View>;
}
