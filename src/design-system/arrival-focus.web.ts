import { useLayoutEffect, useRef } from "react";
import type { Text } from "react-native";
import { accessibility } from "#/src/platform/accessibility";

/** Until then the browser has noticed that what had the focus is hidden. */
const FOCUS_IS_LOST_MS = 100;

/** After a screen was opened by keyboard, moves the focus to its title instead of the top of the page. */
export function useArrivalFocus() {
  const title = useRef<Text>(null);
  useLayoutEffect(() => {
    if (document.activeElement === document.body) return;
    const timer = setTimeout(() => {
      if (document.activeElement === document.body) accessibility.setFocus(title.current);
    }, FOCUS_IS_LOST_MS);
    return () => clearTimeout(timer);
  }, []);
  return title;
}
