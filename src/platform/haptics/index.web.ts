import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import type { AndroidHaptic, HapticsSeam, ImpactStyle, NotificationHaptic } from "./contract";

export type { AndroidHaptic, ImpactStyle, NotificationHaptic };

declare module "#/src/platform/phone" {
  interface PhoneControls {
    /** What the phone's motor was asked to play, the latest last. */
    haptics: { played: string[] };
  }
}

const played: string[] = [];
if (HAS_PHONE_CONTROLS) exposeControls("haptics", { played });

async function play(name: string, milliseconds: number) {
  if (HAS_PHONE_CONTROLS) played.push(name);
  // A page may vibrate only once it has been touched; before that, browsers complain.
  if (globalThis.navigator?.userActivation?.hasBeenActive) navigator.vibrate?.(milliseconds);
}

const STRENGTH: Record<ImpactStyle, number> = { light: 10, medium: 20, heavy: 40 };

export const haptics: HapticsSeam = {
  selection: () => play("selection", 8),
  impact: (style) => play(`impact:${style}`, STRENGTH[style]),
  notification: (type) => play(`notification:${type}`, 40),
  android: (type) => play(`android:${type}`, 12),
};
