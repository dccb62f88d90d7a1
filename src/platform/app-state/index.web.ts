import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import { createListeners } from "../subscription";
import type { AppState, AppStateSeam } from "./contract";

export type { AppState };

declare module "#/src/platform/phone" {
  interface PhoneControls {
    /** Sends the app to the background and back, as the home button and the app switcher do. */
    appState: { set(state: AppState): void };
  }
}

const page = typeof document === "undefined" ? undefined : document;
const listeners = createListeners<AppState>();

let current: AppState = page?.hidden ? "background" : "active";

/** Also called by the played phone's own screens, which cover the app. */
export function change(state: AppState) {
  if (state === current) return;
  current = state;
  listeners.emit(state);
}

page?.addEventListener("visibilitychange", () => change(page.hidden ? "background" : "active"));
if (HAS_PHONE_CONTROLS) exposeControls("appState", { set: change });

export const appState: AppStateSeam = { current: () => current, onChange: listeners.add };
