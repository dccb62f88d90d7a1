import type { MouseEvent } from "react";

/** Whoever types and taps in turns goes on typing into the same field. */
export const KEEP_FOCUS = { onMouseDown: (event: MouseEvent) => event.preventDefault() };
