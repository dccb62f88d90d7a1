import type { HoldBrowserBack } from "./contract";

/** Marks the entry below the page's own, on which only the Back button lands. */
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

/** The first to listen is the first to hear: a browser tells its window without regard to capturing. */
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
