/*
 * Reports an opened notification to the backend with one POST request. The payloads are gathered
 * from the places where a notification may carry its data, and each fact is taken from the first
 * that has it. Nothing is sent without an API address or for a call's own push. The request isn't
 * awaited, and its failure is only logged.
 */
import { httpFetch } from "#/src/api/http-fetch";
import { envConfig } from "#/src/foundation/environment";
import { getLogger } from "#/src/foundation/logger";
import { getBundleId } from "#/src/platform/device-info/facts";
import type { NotificationRequest, NotificationResponse } from "#/src/platform/notifications";
import { asObject, withCustom } from "./payload";
import type { NotificationData } from "./types";

/**
 * Optional fields that stay undefined vanish from the body, because JSON.stringify leaves them
 * out.
 */
interface NotificationOpenedEvent {
  event: "opened";
  provider: "customerio" | "intercom" | "quendo-backend";
  /** ISO 8601, UTC. */
  occurredAt: string;
  metadata: {
    requestId: string;
    source: "app_open";
    type?: string;
    callSid?: string;
    bundleIdentifier: string;
    platform: "android";
  };
  providerData?: { deliveryId: string; deliveryToken: string };
}

const logger = getLogger("notifications");

/** The entry if it is a text and not empty. */
const textIn = (payload: NotificationData, name: string): string | undefined => {
  const value = payload[name];
  return typeof value === "string" && value ? value : undefined;
};

/**
 * The order of the payloads decides: an earlier one wins even if a later one has a better answer.
 * Only undefined counts as not found.
 */
function firstIn<Found>(
  payloads: NotificationData[],
  find: (payload: NotificationData) => Found | undefined,
): Found | undefined {
  for (const payload of payloads) {
    const found = find(payload);
    if (found !== undefined) return found;
  }
}

/**
 * Puts the content's data first, then what the trigger carries, so the content wins where both
 * name a fact.
 */
function payloadsOf({ content, trigger }: NotificationRequest): NotificationData[] {
  const delivered = asObject(trigger);
  return withCustom(content.data, delivered?.payload, asObject(delivered?.remoteMessage)?.data);
}

/**
 * The token and the room must stand in the same payload; one of them alone doesn't make it a call.
 */
const isCallPush = (payload: NotificationData) =>
  ["incoming-call", "incoming-call-update"].includes(payload.notification_type ?? "") ||
  (textIn(payload, "access_token") !== undefined && textIn(payload, "room_id") !== undefined);

function createEvent(request: NotificationRequest, payloads: NotificationData[]): NotificationOpenedEvent {
  // Both delivery facts have to come from one payload, so an id is never paired with the token of
  // another.
  const providerData = firstIn(payloads, (payload) => {
    const deliveryId = textIn(payload, "CIO-Delivery-ID");
    const deliveryToken = textIn(payload, "CIO-Delivery-Token");
    return deliveryId && deliveryToken ? { deliveryId, deliveryToken } : undefined;
  });
  // Numbers don't count here: textIn turns down an icm_cid of 7, though it accepts "7".
  const isSupport = payloads.some(
    (payload) => textIn(payload, "intercom_push_type") ?? textIn(payload, "icm_cid"),
  );
  // Complete delivery facts outrank the support marks. For the type, all three names are tried in
  // one payload before the next is looked at, so an action in the first wins over a type in the
  // second.
  return {
    event: "opened",
    provider: providerData ? "customerio" : isSupport ? "intercom" : "quendo-backend",
    occurredAt: new Date().toISOString(),
    metadata: {
      requestId: request.identifier,
      source: "app_open",
      type: firstIn(
        payloads,
        (payload) =>
          textIn(payload, "type") ?? textIn(payload, "notification_type") ?? textIn(payload, "action"),
      ),
      callSid: firstIn(payloads, (payload) => textIn(payload, "callSid")),
      bundleIdentifier: getBundleId(),
      platform: "android",
    },
    providerData,
  };
}

/** Tells the backend that a notification has been opened, and which service had sent it. */
export function trackNotificationOpened({ notification }: NotificationResponse): void {
  const { baseURL } = envConfig.api;
  if (!baseURL) {
    logger.info("Notification open tracking skipped", { reason: "missing_api_url" });
    return;
  }
  const payloads = payloadsOf(notification.request);
  // One payload that looks like a call's is enough to skip the event, whatever the others hold.
  if (payloads.some(isCallPush)) {
    logger.info("Notification open tracking skipped", { reason: "rtc_push" });
    return;
  }
  httpFetch(`${baseURL}/push-notifications/events`, {
    method: "POST",
    headers: { "Content-Type": "application/json" },
    body: JSON.stringify(createEvent(notification.request, payloads)),
  }).catch((error) => logger.warn("Notification open tracking failed", { error }));
}
