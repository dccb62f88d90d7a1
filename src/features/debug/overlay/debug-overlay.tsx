import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useIsCallOnScreen, useSecondCaller } from "#/src/features/calls";
import { debugActions, useDebugStore } from "#/src/foundation/debug";
import { IS_E2E } from "#/src/foundation/environment";
import { DebugBubble } from "./debug-bubble";

/** The bubble's layer over every screen; only the bubble itself takes touches. */
export function DebugOverlay() {
  const isShown = useDebugStore(({ bubbleHidden, panelOpen }) => !bubbleHidden && !panelOpen);
  const isCallOnScreen = useIsCallOnScreen();
  // A second caller's banner moves the call's buttons to the place of the bubble.
  const hasSecondCaller = useSecondCaller() !== undefined;
  // A call covers the sheet that was open before it: only a new one comes above the call.
  useEffect(() => {
    if (isCallOnScreen) debugActions.setPanelOpen(false);
  }, [isCallOnScreen]);
  if (IS_E2E || !isShown || hasSecondCaller) return null;
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      pointerEvents="box-none"
      style={StyleSheet.absoluteFill}
    >
      <DebugBubble key={String(isCallOnScreen)} isInCall={isCallOnScreen} />
    </View>
  );
}
