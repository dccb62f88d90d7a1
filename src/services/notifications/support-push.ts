/*
 * Recognises notifications of the support chat and reads from them a log label, the keys of a
 * delivered reply and the conversation to open on a tap. All of this starts from the payloads that
 * carry a textual `intercom_push_type`, be it in the content's data or in a push trigger. Without
 * such a payload, a notification counts as an ordinary one.
 */
import type { NotificationResponse, ReceivedNotification } from "#/src/platform/notifications";
import { asObject, getNotificationType, requestOf } from "./payload";
import { createSupportReplyDedupKeys, visibleSupportMessageFromPushAlert } from "./support-replies";
import type { NotificationData } from "./types";

const asText = (value: unknown) => (typeof value === "string" ? value : undefined);

/** What the support-chat service has put into a notification, in either of two places. */
function getSupportPayloads(notification: ReceivedNotification | NotificationResponse): NotificationData[] {
  const { content, trigger } = requestOf(notification);
  const delivered = asObject(trigger);
  return [
    asObject(content.data),
    delivered?.type === "push" ? asObject(delivered.payload) : undefined,
  ].filter(
    (payload) => payload !== undefined && typeof payload.intercom_push_type === "string",
  ) as NotificationData[];
}

/**
 * A numeric id becomes text, so 7 and "7" lead to the same keys.
 */
function conversationOf({ icm_cid }: NotificationData): string | null {
  return typeof icm_cid === "string" || typeof icm_cid === "number" ? String(icm_cid) : null;
}

export const isIntercomPush = (notification: ReceivedNotification): boolean =>
  getSupportPayloads(notification).length > 0;

/** What a log calls a notification. */
export const labelOf = (notification: ReceivedNotification): string =>
  isIntercomPush(notification) ? "intercom" : (getNotificationType(notification) ?? "unknown");

/**
 * The first text wins, even an empty one: `aps.alert`, its `body`, `message`, then `body`.
 */
function alertOf({ aps, message, body }: NotificationData): string | undefined {
  const alert = asObject(aps)?.alert;
  return asText(alert) ?? asText(asObject(alert)?.body) ?? asText(message) ?? asText(body);
}

export function getIntercomDeliveredReplyKeys(notification: ReceivedNotification): string[] {
  const keys = getSupportPayloads(notification).flatMap((payload) => {
    const authorName = asText(payload.author_name);
    return createSupportReplyDedupKeys({
      conversationId: conversationOf(payload),
      message: visibleSupportMessageFromPushAlert(alertOf(payload), authorName),
      authorName,
    });
  });
  // Both places may hold the same reply. "Ann: Hi" by Ann in conversation 7 gives `7|Ann|Hi` and
  // `7||Hi` from each, and four keys become two.
  return [...new Set(keys)];
}

export function getIntercomTapConversationId(response: NotificationResponse): string | null {
  const [payload] = getSupportPayloads(response);
  return payload ? conversationOf(payload) : null;
}
