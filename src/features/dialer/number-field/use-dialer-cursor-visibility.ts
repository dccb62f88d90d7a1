import { useEffect, useState } from "react";
import type { TextSelection } from "#/src/foundation/phone-numbers/dialed-number";

/** The field reports where the finger left its cursor only some time after the finger has gone. */
const CURSOR_DRAG_SETTLE_MS = 350;

/**
 * hidden: keys land where the app holds the cursor, normally at the end.
 * dragging, settling: the field moves its cursor after the finger.
 * editing: the cursor stays visible inside the number, where the next keys land.
 */
type CursorMode = "hidden" | "dragging" | "settling" | "editing";

export function useDialerCursorVisibility(selection: TextSelection, displayLength: number) {
  const [mode, setMode] = useState<CursorMode>("hidden");
  const isCursor = selection.start === selection.end;
  const isInside = isCursor && selection.end < displayLength;
  const isEmpty = displayLength === 0;

  // Typing on or deleting up to the end of the number ends the editing.
  if (mode === "editing" && !isInside) setMode("hidden");
  if (mode !== "hidden" && mode !== "dragging" && isEmpty) setMode("hidden");

  useEffect(() => {
    if (mode !== "settling") return;
    const timer = setTimeout(() => setMode("editing"), CURSOR_DRAG_SETTLE_MS);
    return () => clearTimeout(timer);
  }, [mode]);

  return {
    isCursorVisible: !isEmpty && mode !== "hidden" && (mode === "dragging" ? isCursor : isInside),
    shouldControlSelection: isEmpty || mode === "hidden" || mode === "editing",
    shouldAcceptSelectionChange: mode !== "hidden",
    armCursorDragReveal: () => setMode("dragging"),
    finishCursorDragReveal: () => setMode((now) => (now === "dragging" ? "settling" : now)),
    /** Before a key changes the number: from here on the app says where the cursor is. */
    settleCursor: () => setMode((now) => (now === "settling" ? "editing" : now)),
    cancelCursorEditing: () => setMode("hidden"),
  };
}
