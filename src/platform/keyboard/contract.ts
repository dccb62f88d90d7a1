import type { ScrollViewProps } from "react-native";
import type { SharedValue } from "react-native-reanimated";
import type { Subscription } from "../subscription";

/** Heights are in px, measured from the bottom of the screen. */
export interface KeyboardSeam {
  isKeyboardVisible(): boolean;
  /** With a hardware keyboard, a field may take the focus without a keyboard covering half the screen. */
  hasHardwareKeyboard(): boolean;
  useKeyboardVisible(): boolean;
  /** The height the keyboard has come to rest at; 0 while it is closed. */
  useKeyboardHeight(): number;
  /** Frame by frame; `progress` runs from 0, closed, to 1, open. */
  useKeyboardAnimation(): KeyboardAnimation;
  onKeyboardDidShow(listener: (event: { height: number }) => void): Subscription;
  onKeyboardDidHide(listener: () => void): Subscription;
  dismissKeyboard(): void;
  /** Brings the keyboard back for the field that has the focus. */
  refocusKeyboard(): void;
}

export interface KeyboardAnimation {
  height: SharedValue<number>;
  progress: SharedValue<number>;
}

export interface KeyboardAwareScrollViewProps extends ScrollViewProps {
  /** The room kept between the focused field and the keyboard. */
  bottomOffset?: number;
  enabled?: boolean;
}
