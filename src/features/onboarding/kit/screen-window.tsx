import { StyleSheet, View } from "react-native";
import type { OverlayWindowProps } from "#/src/design-system/overlay-window";

/** Covers its screen alone, so that the help and the support chat open above it. */
export const ScreenWindow = ({ children }: OverlayWindowProps) => (
  <View style={StyleSheet.absoluteFill}>{children}</View>
);
