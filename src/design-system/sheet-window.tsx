import { StyleSheet, View } from "react-native";
import type { OverlayWindowProps } from "./overlay-window";

/** Stands in the screen itself. The back key is the router's, and what has to stay above the keyboard moves by itself. */
export const SheetWindow = ({ children }: OverlayWindowProps) => (
  <View style={StyleSheet.absoluteFill}>{children}</View>
);

/** How far a keyboard lifts the sheet. */
export function getSheetLift(_keyboardHeight: number): number {
  "worklet";
  return 0;
}
