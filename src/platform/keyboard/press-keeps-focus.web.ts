import type { MouseEvent } from "react";

/** A field that lost its focus could move the button away under the finger that is pressing it. */
export const PRESS_KEEPS_FOCUS = {
  onMouseDown(event: MouseEvent) {
    if (event.target instanceof Element && event.target.closest("button, [role]")) event.preventDefault();
  },
};
