import type { Subscription } from "../subscription";

export type AppState = "active" | "inactive" | "background";

export interface AppStateSeam {
  current(): AppState;
  onChange(listener: (state: AppState) => void): Subscription;
}
