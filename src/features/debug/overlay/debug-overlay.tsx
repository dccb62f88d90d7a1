import { StyleSheet, View } from "react-native";
import { useDebugStore } from "#/src/foundation/debug";
import { IS_E2E } from "#/src/foundation/environment";
import { DebugBubble } from "./debug-bubble";

/** The bubble's layer over every screen; only the bubble itself takes touches. */
export function DebugOverlay() {
  const isShown = useDebugStore(({ bubbleHidden, panelOpen }) => !bubbleHidden && !panelOpen);
  if (IS_E2E || !isShown) return null;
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
