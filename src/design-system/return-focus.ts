import { useIsFocused } from "expo-router";
import { useEffect, useRef } from "react";
import { takesFocusBack } from "#/src/platform/cover/takes-focus-back";

/** After a return to a screen by keyboard, moves the focus to where it was, instead of the top of the page. */
export function useReturnFocus(): void {
  const isFocused = useIsFocused();
  const last = useRef<EventTarget>(null);
  useEffect(() => {
    if (!isFocused) return;
    const frame = requestAnimationFrame(() => {
      if (document.activeElement === document.body && takesFocusBack(last.current))
        last.current.focus({ preventScroll: true });
    });
    const remember = ({ target }: FocusEvent) => {
      last.current = target;
    };
    document.addEventListener("focusin", remember);
    return () => {
      cancelAnimationFrame(frame);
      document.removeEventListener("focusin", remember);
    };
  }, [isFocused]);
}
