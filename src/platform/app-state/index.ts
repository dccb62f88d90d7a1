// Stub: replaced by its owner.
import { AppState, type AppStateStatus } from "react-native";
import type { Subscription } from "#/src/platform/subscription";

export const appState = {
  current: (): AppStateStatus => AppState.currentState,
  onChange: (listener: (state: AppStateStatus) => void): Subscription =>
    AppState.addEventListener("change", listener),
};
