import { interpolate, useAnimatedStyle } from "react-native-reanimated";
import { getSheetLift } from "#/src/design-system/sheet-window";
import { useKeyboardAnimation } from "#/src/platform/keyboard";
import { useInsets } from "#/src/platform/window";

const KEYBOARD_FOOTER_GAP = 16;
const ANDROID_KEYBOARD_FOOTER_GAP = 0;
const CLOSED_FOOTER_PADDING = 28;

/** How far the sheet's content has to move up in this frame, in addition to the sheet itself. */
export function getContentLift(keyboardHeight: number, progress: number, sheetLift: number): number {
  "worklet";
  return Math.max(0, keyboardHeight - sheetLift + KEYBOARD_FOOTER_GAP) * progress;
}

/** Keep the field and the button above the keyboard. */
export function useKeyboardSpaces() {
  const { height, progress } = useKeyboardAnimation();
  const androidClosedFooterPadding = useInsets().bottom + CLOSED_FOOTER_PADDING;
  return {
    frameStyle: useAnimatedStyle(() => ({
      paddingBottom: getContentLift(height.get(), progress.get(), getSheetLift(height.get())),
    })),
    footerStyle: useAnimatedStyle(() => ({
      paddingBottom: interpolate(
        progress.get(),
        [0, 1],
        [androidClosedFooterPadding, ANDROID_KEYBOARD_FOOTER_GAP],
        "clamp",
      ),
    })),
  };
}
