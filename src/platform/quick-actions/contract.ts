import type { Subscription } from "../subscription";

export interface QuickActionItem {
  id: string;
  title: string;
  subtitle: string;
  systemIcon: string;
}

/** The shortcuts under the app's launcher icon. */
export interface MavuQuickActions {
  /** Replaces all shortcuts, in the order given. */
  setItems(items: QuickActionItem[]): Promise<void>;
  clearItems(): Promise<void>;
  /** The shortcut that launched the app; asked once per process. */
  consumeInitialActionId(): string | null;
  addListener(event: "onQuickAction", handler: (event: { id: string }) => void): Subscription;
}
