import { View } from "react-native";
import type { OverlayWindowProps } from "#/src/design-system/overlay-window";
import { useKeyboardHeight } from "#/src/platform/keyboard";

/** Covers its screen alone, so that help opens above it, and ends where the keyboard begins. */
export const ScreenWindow = ({ children }: OverlayWindowProps) => (
  <View className="absolute inset-x-0 top-0" style={{ bottom: useKeyboardHeight() }}>
    {children}
  </View>
);
