import { StyleSheet, View } from "react-native";
import type { OverlayWindowProps } from "./overlay-window";

/** Part of the screen itself: the router handles the back key, and fields move above the keyboard by themselves. */
export const SheetWindow = ({ children }: OverlayWindowProps) => (
  <View style={StyleSheet.absoluteFill}>{children}</View>
);

/** How far a keyboard lifts the sheet. */
export function getSheetLift(_keyboardHeight: number): number {
  "worklet";
  return 0;
}
