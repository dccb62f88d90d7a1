import { StyleSheet, View } from "react-native";
import { useIsCallOnScreen } from "#/src/features/calls";
import { useDebugStore } from "#/src/foundation/debug";
import { IS_E2E } from "#/src/foundation/environment";
import { DebugBubble } from "./debug-bubble";

/** The bubble's layer over every screen; only the bubble itself takes touches. */
export function DebugOverlay() {
  const isShown = useDebugStore(({ bubbleHidden, panelOpen }) => !bubbleHidden && !panelOpen);
  // Where it rests, a call has its buttons.
  const isCallOnScreen = useIsCallOnScreen();
  if (IS_E2E || !isShown || isCallOnScreen) return null;
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      pointerEvents="box-none"
      style={StyleSheet.absoluteFill}
    >
      <DebugBubble />
    </View>
  );
}
