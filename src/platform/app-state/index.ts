import { type AppStateStatus, AppState as PhoneAppState } from "react-native";
import type { AppState, AppStateSeam } from "./contract";

export type { AppState };

/** A state the system doesn't know yet, early in a start from a push, is not the foreground. */
const known = (state: AppStateStatus): AppState =>
  state === "active" || state === "inactive" ? state : "background";

export const appState: AppStateSeam = {
  current: () => known(PhoneAppState.currentState),
  onChange: (listener) => PhoneAppState.addEventListener("change", (state) => listener(known(state))),
};
