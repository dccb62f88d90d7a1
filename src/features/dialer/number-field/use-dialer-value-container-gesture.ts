import { Gesture, PointerType } from "react-native-gesture-handler";

const COPY_PASTE_TAP_MAX_DURATION_MS = 300;
const COPY_PASTE_LONG_PRESS_DURATION_MS = 450;
const COPY_PASTE_LONG_PRESS_MAX_DISTANCE = 12;

interface ValueContainerGestureOptions {
  requestShowCopyPasteMenu: () => void;
  armCursorDragReveal: () => void;
  finishCursorDragReveal: () => void;
}

/** Taps and long presses around the number count as those on it; the views inside still get their touches. */
export function useDialerValueContainerGesture({
  requestShowCopyPasteMenu,
  armCursorDragReveal,
  finishCursorDragReveal,
}: ValueContainerGestureOptions) {
  const tap = Gesture.Tap()
    .maxDuration(COPY_PASTE_TAP_MAX_DURATION_MS)
    .runOnJS(true)
    .onEnd(({ pointerType }, succeeded) => {
      // A browser reports the return key as a tap.
      if (succeeded && pointerType !== PointerType.KEY) requestShowCopyPasteMenu();
    });
  const longPress = Gesture.LongPress()
    .minDuration(COPY_PASTE_LONG_PRESS_DURATION_MS)
    .maxDistance(COPY_PASTE_LONG_PRESS_MAX_DISTANCE)
    .runOnJS(true)
    .onStart(armCursorDragReveal)
    .onFinalize(finishCursorDragReveal);
  return Gesture.Simultaneous(Gesture.Native(), tap, longPress);
}
