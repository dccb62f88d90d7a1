import type {
  NotificationRequest,
  NotificationResponse,
  ReceivedNotification,
} from "#/src/platform/notifications";
import type { NotificationData } from "./types";

type AnyNotification = ReceivedNotification | NotificationResponse;

/** The value if it is an object and not a list, else undefined. */
export const asObject = (value: unknown): NotificationData | undefined =>
  typeof value === "object" && value !== null && !Array.isArray(value)
    ? (value as NotificationData)
    : undefined;

export const requestOf = (notification: AnyNotification): NotificationRequest =>
  "notification" in notification ? notification.notification.request : notification.request;

/** Those candidates that are objects, each followed by its `custom` object if it has one. */
export const withCustom = (...candidates: unknown[]): NotificationData[] =>
  candidates.flatMap((candidate) => {
    const payload = asObject(candidate);
    return [payload, asObject(payload?.custom)].filter((found) => found !== undefined);
  });

/** Every place in which a push may carry its data. */
const getNotificationPayloads = ({ content, trigger }: NotificationRequest): NotificationData[] =>
  withCustom(content.data, asObject(trigger)?.payload);

/**
 * Whether the phone shows a notification by itself. While the app is in front, Android leaves a push without a
 * `notification` part to the app, even if its data have a title.
 */
export function isShownByPhone({ request: { content, trigger } }: ReceivedNotification): boolean {
  const push = asObject(asObject(trigger)?.remoteMessage);
  return Boolean(content.title || content.body) && (!push || Boolean(push.notification));
}

export const getNotificationData = (notification: AnyNotification): NotificationData | undefined =>
  getNotificationPayloads(requestOf(notification))[0];

/** In each payload only the first field that is set counts, even if it is an empty text. */
export function getNotificationType(notification: AnyNotification): string | undefined {
  return getNotificationPayloads(requestOf(notification))
    .map((payload): unknown => payload.type ?? payload.notification_type ?? payload.action)
    .find((type): type is string => typeof type === "string" && type !== "");
}

/** Unlike `getNotificationType`, skips empty fields. */
export function getNotificationPayloadType(data: NotificationData | undefined): string | undefined {
  const fields: unknown[] = [data?.type, data?.notification_type, data?.action];
  return fields.find((type): type is string => typeof type === "string" && type !== "");
}

export function normalizeNotificationData(
  data: NotificationData | undefined,
): (NotificationData & { type: string }) | undefined {
  const type = getNotificationPayloadType(data);
  return type === undefined ? undefined : { ...data, type };
}
