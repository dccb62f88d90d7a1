/**
 * The phone's controls for development and test builds: each module adds the part of the phone it plays, and
 * `window.__phone` drives them all from one place. Production builds contain none of it.
 */
// biome-ignore lint/suspicious/noEmptyInterface: each module adds its own member
export interface PhoneControls {}

export const HAS_PHONE_CONTROLS = process.env.EXPO_PUBLIC_APP_ENV !== "production";

const controls: Partial<PhoneControls> = {};

declare global {
  var __phone: PhoneControls;
}

if (HAS_PHONE_CONTROLS) globalThis.__phone = controls as PhoneControls;

/** Call it behind `if (HAS_PHONE_CONTROLS)`, so that the bundler drops it from production builds. */
export function exposeControls<K extends keyof PhoneControls>(name: K, members: PhoneControls[K]): void {
  controls[name] = members;
}
