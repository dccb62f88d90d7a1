import type { ViewProps } from "react-native";
import { beginPress, GLANCE_MS, onScreenChange, REACH } from "./presses";

/** Here a shield lies over the place of the press, as clicks come by ways of their own. */
export const pressGuard: ViewProps = {};

if (typeof document !== "undefined") {
  window.addEventListener(
    "pointerdown",
    ({ clientX, clientY }) => beginPress({ x: clientX, y: clientY }),
    true,
  );

  const shield = document.createElement("div");
  shield.ariaHidden = "true";
  // Whoever is typing types on.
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
    // Last in the page: a window that has come up meanwhile makes all before itself inert.
    document.body.append(shield);
    clearTimeout(timer);
    timer = setTimeout(() => shield.remove(), GLANCE_MS);
  });
}
