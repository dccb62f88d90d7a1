import { View } from "react-native";
import { useKeyboardHeight } from "#/src/platform/keyboard";
import { useInsets } from "#/src/platform/window";

/** Keeps the end of a page that fills the sheet above the keyboard, or else above the phone's own bar. */
export function RoomBelow() {
  const keyboardHeight = useKeyboardHeight();
  const { bottom } = useInsets();
  return <View style={{ height: Math.max(keyboardHeight, bottom) }} />;
}
