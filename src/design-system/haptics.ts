import { allowsHapticsForRingerMode } from "#/src/platform/device-info/facts";
import {
  type AndroidHaptic,
  haptics,
  type ImpactStyle,
  type NotificationHaptic,
} from "#/src/platform/haptics";

/** Feedback is a courtesy: a silenced phone stays still, and a pattern the phone cannot play is no error. */
function play(request: () => Promise<void>): void {
  if (allowsHapticsForRingerMode()) request().catch(() => {});
}

export const playSelectionHaptic = (): void => play(haptics.selection);
export const playTabSelectionHaptic = (): void => play(haptics.selection);
export const playImpactHaptic = (style: ImpactStyle): void => play(() => haptics.impact(style));
export const playNotificationHaptic = (type: NotificationHaptic): void =>
  play(() => haptics.notification(type));
export const playAndroidHaptic = (type: AndroidHaptic): void => play(() => haptics.android(type));
