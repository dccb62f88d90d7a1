import type { Subscription } from "../subscription";

export interface Linking {
  /** The link that launched the app, or the latest since, until it is cleared. */
  getInitialURL(): Promise<string | null>;
  clearInitialURL(): void;
  /** Links that reach the running app. */
  onURL(listener: (url: string) => void): Subscription;
  /** Hands a link (web page, SMS, telephone, store) to the phone; rejects when nothing there opens it. */
  openURL(url: string): Promise<void>;
  /** The app's page in the system settings. */
  openSettings(): Promise<void>;
}
