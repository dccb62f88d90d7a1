import {
  KeyboardController,
  KeyboardEvents,
  useKeyboardState,
  useReanimatedKeyboardAnimation,
} from "react-native-keyboard-controller";
import { useDerivedValue } from "react-native-reanimated";
import type { KeyboardSeam } from "./contract";

export { KeyboardAwareScrollView, KeyboardProvider } from "react-native-keyboard-controller";
export type { KeyboardAnimation, KeyboardAwareScrollViewProps } from "./contract";
export { PRESS_KEEPS_FOCUS } from "./press-keeps-focus";
export { revealFocusedField } from "./reveal-focused-field";

export const isKeyboardVisible: KeyboardSeam["isKeyboardVisible"] = () => KeyboardController.isVisible();

export const hasHardwareKeyboard: KeyboardSeam["hasHardwareKeyboard"] = () => false;

export const useKeyboardVisible: KeyboardSeam["useKeyboardVisible"] = () =>
  useKeyboardState((state) => state.isVisible);

export const useKeyboardHeight: KeyboardSeam["useKeyboardHeight"] = () =>
  useKeyboardState((state) => state.height);

export const useKeyboardAnimation: KeyboardSeam["useKeyboardAnimation"] = () => {
  const { height, progress } = useReanimatedKeyboardAnimation();
  // The library counts upwards from the screen's bottom edge.
  return { height: useDerivedValue(() => -height.value), progress };
};

export const onKeyboardDidShow: KeyboardSeam["onKeyboardDidShow"] = (listener) =>
  KeyboardEvents.addListener("keyboardDidShow", ({ height }) => listener({ height }));

export const onKeyboardDidHide: KeyboardSeam["onKeyboardDidHide"] = (listener) =>
  KeyboardEvents.addListener("keyboardDidHide", () => listener());

export const dismissKeyboard: KeyboardSeam["dismissKeyboard"] = () => void KeyboardController.dismiss();
export const refocusKeyboard: KeyboardSeam["refocusKeyboard"] = () =>
  KeyboardController.setFocusTo("current");
