import type { MouseEvent } from "react";

/** A field that lost its focus could move the button away under the finger that is pressing it. */
export const PRESS_KEEPS_FOCUS = {
  onMouseDown(event: MouseEvent) {
    const pressed =
      event.target instanceof Element && event.target.closest("input, textarea, button, [role]");
    if (pressed && !pressed.matches("input, textarea")) event.preventDefault();
  },
};
