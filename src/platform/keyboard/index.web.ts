import "./hardware-keys.web";
import type { ReactNode } from "react";
import type { KeyboardSeam } from "./contract";
import { changes, keyboardHeight, keyboardProgress } from "./phone";

export type { KeyboardAnimation, KeyboardAwareScrollViewProps } from "./contract";
export { KeyboardAwareScrollView } from "./keyboard-aware-scroll-view";
export { dismissKeyboard, isKeyboardVisible, useKeyboardHeight, useKeyboardVisible } from "./phone";
export { PRESS_KEEPS_FOCUS } from "./press-keeps-focus";
export { revealFocusedField } from "./reveal-focused-field";

export const hasHardwareKeyboard: KeyboardSeam["hasHardwareKeyboard"] = () =>
  globalThis.matchMedia?.("(hover: hover) and (pointer: fine)").matches ?? false;

export const useKeyboardAnimation: KeyboardSeam["useKeyboardAnimation"] = () => ({
  height: keyboardHeight,
  progress: keyboardProgress,
});

export const onKeyboardDidShow: KeyboardSeam["onKeyboardDidShow"] = (listener) =>
  changes.add((height) => {
    if (height > 0) listener({ height });
  });

export const onKeyboardDidHide: KeyboardSeam["onKeyboardDidHide"] = (listener) =>
  changes.add((height) => {
    if (height === 0) listener();
  });

/** The browser's own keyboard follows the focus. */
export const refocusKeyboard: KeyboardSeam["refocusKeyboard"] = () => {};

export const KeyboardProvider = ({ children }: { children?: ReactNode }) => children;
