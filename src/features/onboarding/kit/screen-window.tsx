import { StyleSheet, View } from "react-native";
import type { OverlayWindowProps } from "#/src/design-system/overlay-window";
import { useRegisterBackNavigationLock } from "./back-navigation";

/** Covers only its own screen, so that help and support chat open above it. The user can't go back while it is open. */
export function ScreenWindow({ children }: OverlayWindowProps) {
  useRegisterBackNavigationLock(true);
  return <View style={StyleSheet.absoluteFill}>{children}</View>;
}
