import { type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useState } from "react";
import { createPortal } from "react-dom";
import { View } from "react-native";
import { useCover } from "#/src/platform/cover";
import { onHardwareBack } from "#/src/platform/hardware-back";
import { useIsBehindFrontLayer } from "./front-layer";
import { useScreenChange } from "./stray-presses";
import { MavuThemeProvider, useTheme } from "./theme";
import type { Toaster } from "./toast";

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

function Window({ onBackPress, children }: OverlayWindowProps) {
  const { colorScheme } = useTheme();
  useScreenChange();
  const isBehind = useIsBehindFrontLayer();
  const goBack = useEffectEvent(() => {
    if (!isBehind) onBackPress();
    return !isBehind;
  });
  useEffect(() => {
    const subscription = onHardwareBack(() => goBack());
    return () => subscription.remove();
  }, []);

  const window = useCover(!isBehind);
  useLayoutEffect(() => {
    const element = window.current as unknown as HTMLElement;
    return () => fadeOut(element);
  }, [window]);

  return (
    <View
      ref={window}
      style={{ position: "fixed" as "absolute", inset: 0, display: isBehind ? "none" : "flex" }}
    >
      <MavuThemeProvider preference={colorScheme}>{children}</MavuThemeProvider>
    </View>
  );
}

/** Drawn in its own layer, so that toasts and alerts still come above it. */
export function OverlayWindow(props: OverlayWindowProps) {
  const [layer, setLayer] = useState<Element>();
  // A window that comes with the app's first screen is there before its layer is.
  useLayoutEffect(() => setLayer(document.getElementById(LAYER_ID) ?? document.body), []);
  return layer && createPortal(<Window {...props} />, layer);
}

/** The place of all such windows among the app's overlays. */
export const OverlayWindowLayer = () => <View id={LAYER_ID} pointerEvents="box-none" />;

/** Toasts come above these windows by themselves. */
export const OverlayWindowToaster = (_props: Parameters<typeof Toaster>[0]) => null;
