import {
  AndroidHaptics,
  ImpactFeedbackStyle,
  impactAsync,
  NotificationFeedbackType,
  notificationAsync,
  performAndroidHapticsAsync,
  selectionAsync,
} from "expo-haptics";
import type { AndroidHaptic, HapticsSeam, ImpactStyle, NotificationHaptic } from "./contract";

export type { AndroidHaptic, ImpactStyle, NotificationHaptic };

const IMPACTS: Record<ImpactStyle, ImpactFeedbackStyle> = {
  light: ImpactFeedbackStyle.Light,
  medium: ImpactFeedbackStyle.Medium,
  heavy: ImpactFeedbackStyle.Heavy,
};

const NOTIFICATIONS: Record<NotificationHaptic, NotificationFeedbackType> = {
  success: NotificationFeedbackType.Success,
  warning: NotificationFeedbackType.Warning,
  error: NotificationFeedbackType.Error,
};

const ANDROID: Record<AndroidHaptic, AndroidHaptics> = {
  VIRTUAL_KEY: AndroidHaptics.Virtual_Key,
  KEYBOARD_TAP: AndroidHaptics.Keyboard_Tap,
  CONTEXT_CLICK: AndroidHaptics.Context_Click,
  LONG_PRESS: AndroidHaptics.Long_Press,
  CONFIRM: AndroidHaptics.Confirm,
  REJECT: AndroidHaptics.Reject,
};

export const haptics: HapticsSeam = {
  selection: selectionAsync,
  impact: (style) => impactAsync(IMPACTS[style]),
  notification: (type) => notificationAsync(NOTIFICATIONS[type]),
  android: (type) => performAndroidHapticsAsync(ANDROID[type]),
};
