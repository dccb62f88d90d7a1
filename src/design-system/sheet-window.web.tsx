import { useLayoutEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useCover } from "#/src/platform/cover";
import { useKeyboardHeight } from "#/src/platform/keyboard";
import type { OverlayWindowProps } from "./overlay-window";
import { slideAway } from "./slide-away";

/** How far a keyboard lifts the sheet. */
export function getSheetLift(keyboardHeight: number): number {
  "worklet";
  return keyboardHeight;
}

/**
 * Stands in the screen itself, so that calls, toasts and alerts come above it; it ends where the keyboard begins. Clipped,
 * as the browser would scroll the whole page to a field in a sheet that is still below it.
 */
export function SheetWindow({ children }: OverlayWindowProps) {
  const bottom = getSheetLift(useKeyboardHeight());
  const element = useCover();
  useLayoutEffect(() => {
    const window = element.current as unknown as HTMLElement;
    return () => slideAway(window);
  }, [element]);
  return (
    <View ref={element} className="overflow-clip" style={[StyleSheet.absoluteFill, { bottom }]}>
      {children}
    </View>
  );
}
