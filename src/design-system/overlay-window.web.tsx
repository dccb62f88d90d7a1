import { type ReactNode, useEffect, useEffectEvent } from "react";
import { createPortal } from "react-dom";
import { View } from "react-native";
import { onHardwareBack } from "#/src/platform/hardware-back";
import { MavuThemeProvider, useTheme } from "./theme";

const LAYER_ID = "overlay-windows";

export interface OverlayWindowProps {
  onBackPress: () => void;
  children?: ReactNode;
}

/** Drawn in its own layer, so that toasts and alerts still come above it. */
export function OverlayWindow({ onBackPress, children }: OverlayWindowProps) {
  const { colorScheme } = useTheme();
  const goBack = useEffectEvent(onBackPress);
  useEffect(() => {
    const subscription = onHardwareBack(() => {
      goBack();
      return true;
    });
    return () => subscription.remove();
  }, []);

  return createPortal(
    <View style={{ position: "fixed" as "absolute", inset: 0 }}>
      <MavuThemeProvider preference={colorScheme}>{children}</MavuThemeProvider>
    </View>,
    document.getElementById(LAYER_ID) ?? document.body,
  );
}

/** The place of all such windows among the app's overlays. */
export const OverlayWindowLayer = () => <View id={LAYER_ID} pointerEvents="box-none" />;
