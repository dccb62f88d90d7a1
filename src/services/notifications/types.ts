export const NotificationType = {
  MissedCall: "missed_call",
  Voicemail: "voicemail",
  Support: "support",
  Communication: "communication",
  General: "general",
  CallInProgress: "call_in_progress",
  OnboardingAbandonment: "onboarding_abandonment",
  PermissionMissing: "permission_missing",
  Scheduled: "scheduled",
} as const;
export type NotificationType = (typeof NotificationType)[keyof typeof NotificationType];

export const LocalNotificationSource = {
  /** Marks the notification that the app shows instead of the backend's push about a call. */
  BackendCallNotification: "backend_call_notification",
} as const;

/** The data of a push or a local notification. Any field can be missing or have another type. */
export interface NotificationData {
  /** Senders name the type in any one of three places. */
  type?: string;
  notification_type?: string;
  action?: string;
  /** "quendo-backend" for the app's own backend. */
  origin?: string;
  /** The other party's phone number. */
  number?: string;
  callSid?: string;
  deepLink?: string;
  title?: string;
  body?: string;
  localNotificationSource?: string;
  /** May hold the same fields once more. */
  custom?: unknown;
  [name: string]: unknown;
}

/** By type, the routes on which a push of that type isn't shown while the app is in front. */
export const FOREGROUND_SUPPRESS_MAP: Readonly<Record<string, readonly string[]>> = {};
