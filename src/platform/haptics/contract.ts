export type ImpactStyle = "light" | "medium" | "heavy";
export type NotificationHaptic = "success" | "warning" | "error";
export type AndroidHaptic =
  "VIRTUAL_KEY" | "KEYBOARD_TAP" | "CONTEXT_CLICK" | "LONG_PRESS" | "CONFIRM" | "REJECT";

/** Each may reject where the phone doesn't know the pattern. */
export interface HapticsSeam {
  selection(): Promise<void>;
  impact(style: ImpactStyle): Promise<void>;
  notification(type: NotificationHaptic): Promise<void>;
  android(type: AndroidHaptic): Promise<void>;
}
