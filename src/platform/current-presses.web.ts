import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";

// A control learns in an effect what it does when pressed. Drawing anything runs the effects still waiting, so a press
// finds the control as the user sees it, however soon it comes.
if (typeof document !== "undefined") {
  const root = createRoot(document.createElement("div"));
  const catchUp = () => flushSync(() => root.render(null));
  for (const press of ["pointerdown", "keydown", "click"]) window.addEventListener(press, catchUp, true);
}
