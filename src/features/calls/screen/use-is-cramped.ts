import { useKeyboardHeight } from "#/src/platform/keyboard";
import { useWindowSize } from "#/src/platform/window";

/** With less height than this over the keyboard, words are worth more than the names above them. */
const HEIGHT_WITH_NAMES = 440;

export function useIsCramped(): boolean {
  const keyboardHeight = useKeyboardHeight();
  return useWindowSize().height - keyboardHeight < HEIGHT_WITH_NAMES && keyboardHeight > 0;
}
