import { type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useRef } from "react";
import { createPortal } from "react-dom";
import { View } from "react-native";
import { onHardwareBack } from "#/src/platform/hardware-back";
import { MavuThemeProvider, useTheme } from "./theme";

const LAYER_ID = "overlay-windows";

const FADE_OUT_MS = 150;

/** A window taken away at once leaves its picture behind for as long as it takes to fade. */
function fadeOut(window: HTMLElement) {
  if (!window.animate || matchMedia("(prefers-reduced-motion: reduce)").matches) return;
  const picture = window.cloneNode(true) as HTMLElement;
  picture.inert = true;
  picture.ariaHidden = "true";
  for (const element of picture.querySelectorAll("[data-testid]")) element.removeAttribute("data-testid");
  window.after(picture);
  picture.animate([{ opacity: 1 }, { opacity: 0 }], FADE_OUT_MS).onfinish = () => picture.remove();
}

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

  const window = useRef<View>(null);
  useLayoutEffect(() => {
    const element = window.current as unknown as HTMLElement;
    return () => fadeOut(element);
  }, []);

  return createPortal(
    <View ref={window} style={{ position: "fixed" as "absolute", inset: 0 }}>
      <MavuThemeProvider preference={colorScheme}>{children}</MavuThemeProvider>
    </View>,
    document.getElementById(LAYER_ID) ?? document.body,
  );
}

/** The place of all such windows among the app's overlays. */
export const OverlayWindowLayer = () => <View id={LAYER_ID} pointerEvents="box-none" />;
