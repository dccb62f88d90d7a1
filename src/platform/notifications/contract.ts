import type { Subscription } from "../subscription";

export interface NotificationRequest {
  identifier: string;
  content: {
    title?: string | null;
    body?: string | null;
    data?: unknown;
    categoryIdentifier?: string | null;
  };
  /** For a push, what the push service delivered. Local notifications may have none. */
  trigger?: unknown;
}

export interface ReceivedNotification {
  request: NotificationRequest;
}

/** The user's tap on a notification, or on one of its buttons. */
export interface NotificationResponse {
  notification: ReceivedNotification;
  actionIdentifier?: string;
}

/** A button on a notification. */
export interface NotificationAction {
  identifier: string;
  buttonTitle: string;
  options: { opensAppToForeground: boolean };
}

/** What a push service delivers; without title and body it is for the app alone. */
export interface PushMessage {
  title?: string;
  body?: string;
  data?: Record<string, unknown>;
}

export interface NotificationChannel {
  name: string;
  description: string;
  importance: "default" | "high";
  /** A file named in app.json, or null for silence; without it the channel has the system's sound. */
  sound?: string | null;
  /** Plays at the phone's volume for ringing, not at the one for notifications. */
  isRinging?: boolean;
  enableVibrate: boolean;
  vibrationPattern?: number[];
  showBadge: boolean;
}

interface LocalNotification {
  /** A pending or shown notification with the same identifier is replaced. */
  identifier?: string;
  content: {
    title: string;
    body: string;
    data: Record<string, unknown>;
    sound: true;
    /** The category whose buttons the notification gets. */
    categoryIdentifier?: string;
  };
  /** At once, or after some seconds. */
  trigger: { channelId: string; seconds?: number };
}

export interface Presentation {
  shouldPlaySound: boolean;
  shouldSetBadge: boolean;
  shouldShowBanner: boolean;
  shouldShowList: boolean;
}

/** Decides what the phone shows of a notification that arrives while the app is in front. */
export interface NotificationHandler {
  handleNotification(notification: ReceivedNotification): Promise<Presentation>;
  handleSuccess(identifier: string): void;
  handleError(identifier: string, error: unknown): void;
}

export interface NotificationService {
  getPermissionsAsync(): Promise<{ granted: boolean }>;
  setNotificationChannelAsync(id: string, channel: NotificationChannel): Promise<unknown>;
  /** The identifier may hold neither ":" nor "-". */
  setNotificationCategoryAsync(identifier: string, actions: NotificationAction[]): Promise<unknown>;
  getDevicePushTokenAsync(): Promise<{ data: unknown }>;
  addPushTokenListener(listener: (token: { data: unknown }) => void): Subscription;
  /** The number at the app's icon. */
  setBadgeCountAsync(count: number): Promise<unknown>;
  scheduleNotificationAsync(notification: LocalNotification): Promise<string>;
  cancelScheduledNotificationAsync(identifier: string): Promise<void>;
  /** Takes everything off the phone's list that the app has put there, pushes included. */
  dismissAllNotificationsAsync(): Promise<void>;
  /** What the phone lists of the app now, pushes included. */
  getPresentedNotificationsAsync(): Promise<ReceivedNotification[]>;
  /** Takes a shown notification away. */
  dismissNotificationAsync(identifier: string): Promise<void>;
  setNotificationHandler(handler: NotificationHandler): void;
  /** Hears of pushes and of the app's own notifications while the app is in front. */
  addNotificationReceivedListener(listener: (notification: ReceivedNotification) => void): Subscription;
  addNotificationResponseReceivedListener(listener: (response: NotificationResponse) => void): Subscription;
  /** The latest tap, the one that launched the app included, until it is cleared. */
  useLastNotificationResponse(): NotificationResponse | null | undefined;
  getLastNotificationResponse(): NotificationResponse | null;
  clearLastNotificationResponse(): void;
  /** Treats a message that didn't come by the push service like a push. Answers its identifier. */
  receivePush(message: PushMessage): string;
}
