import type { ViewProps } from "react-native";
import { beginPress, GLANCE_MS, onScreenChange, REACH } from "./presses";

/** Stops nothing: browsers send clicks apart from touches, so an invisible element covers the place of the press instead. */
export const pressGuard: ViewProps = {
  // react-native-web never asks the outermost view that two touches share: let that be this one, not a keypad.
  onStartShouldSetResponderCapture: () => false,
};

if (typeof document !== "undefined") {
  window.addEventListener(
    "pointerdown",
    ({ clientX, clientY }) => beginPress({ x: clientX, y: clientY }),
    true,
  );

  const shield = document.createElement("div");
  shield.ariaHidden = "true";
  // A press on the shield must not take the focus from a text field.
  shield.addEventListener("mousedown", (event) => event.preventDefault());
  let timer: ReturnType<typeof setTimeout> | undefined;
  onScreenChange((place) => {
    if (!place) return;
    const [left, top, size] = [place.x - REACH, place.y - REACH, 2 * REACH].map((length) => `${length}px`);
    Object.assign(shield.style, {
      position: "fixed",
      zIndex: "2147483647",
      left,
      top,
      width: size,
      height: size,
    });
    // Added last, since a dialog makes everything before it in the page inert.
    document.body.append(shield);
    clearTimeout(timer);
    timer = setTimeout(() => shield.remove(), GLANCE_MS);
  });
}
