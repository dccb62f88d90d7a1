import type { HoldBrowserBack } from "./contract";

/** Marks the history entry below the page's own: only the browser's Back button leads there. */
interface GuardedState {
  isBelowHold?: true;
}

let holds = 0;
let isReturning = false;

const pressBackKey = () =>
  document.dispatchEvent(new KeyboardEvent("keyup", { key: "Escape", bubbles: true }));

function onPopState(event: PopStateEvent) {
  const isGuard = (event.state as GuardedState | null)?.isBelowHold === true;
  if (!isReturning && !isGuard) return;
  // The router must not take this for a change of screen.
  event.stopImmediatePropagation();
  if (isReturning) {
    isReturning = false;
    pressBackKey();
  } else if (holds > 0) {
    isReturning = true;
    history.forward();
  } else {
    // Left over from a hold that has ended.
    history.back();
  }
}

/** To be called before the router listens: a window calls its listeners in the order in which they were added. */
export const watchBrowserBack = () => window.addEventListener("popstate", onPopState);

export const holdBrowserBack: HoldBrowserBack = () => {
  const { state } = history;
  history.replaceState({ ...state, isBelowHold: true } satisfies GuardedState, "");
  history.pushState(state, "");
  holds += 1;
  return {
    remove: () => {
      holds -= 1;
    },
  };
};
