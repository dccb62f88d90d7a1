import { getLogger, type Logger } from "#/src/foundation/logger";
import { type ReceivedNotification, setNotificationHandler } from "#/src/platform/notifications";
import { INCOMING_CALL_TYPE } from "#/src/platform/notifications/call-push";
import { createForegroundHandler } from "./foreground";
import { isNotifiedCall } from "./incoming-calls";
import {
  handleGeneralReceived,
  handleMissedCallReceived,
  handleVoicemailReceived,
  isAndroidBackendCallNotification,
} from "./local-display";
import {
  asObject,
  getNotificationData,
  getNotificationType,
  isShownByPhone,
  normalizeNotificationData,
} from "./payload";
import { notificationStoreActions } from "./store";
import { isIntercomPush, labelOf } from "./support-push";
import { FOREGROUND_SUPPRESS_MAP, type NotificationData, NotificationType } from "./types";

export { currentRouteRef } from "./foreground";

const logger = getLogger("notifications");

interface HandlerRegistryOptions {
  handlers: Readonly<Record<string, (data: NotificationData) => unknown>>;
  /** For a push that the phone has shown itself. */
  onStandardPush?(): void;
  shouldRouteVisiblePush?(notification: ReceivedNotification): boolean;
  logger?: Logger;
}

/** Hands each push that the phone doesn't show by itself to the handler of its type. */
function createHandlerRegistry({
  handlers,
  onStandardPush,
  shouldRouteVisiblePush,
  logger,
}: HandlerRegistryOptions) {
  return {
    routeNotification(notification: ReceivedNotification): void {
      if (isShownByPhone(notification) && !shouldRouteVisiblePush?.(notification)) {
        onStandardPush?.();
        return;
      }
      const { title, body, data } = notification.request.content;
      const normalized = normalizeNotificationData(asObject(data));
      if (!normalized) return;
      const { type } = normalized;
      const handle = Object.hasOwn(handlers, type) ? handlers[type] : undefined;
      if (handle) {
        logger?.debug("Routing data-only push", { type });
        handle({ ...(title && { title }), ...(body && { body }), ...normalized });
      } else {
        logger?.info("Unhandled notification type", { type });
      }
    },
  };
}

export const { routeNotification } = createHandlerRegistry({
  handlers: {
    [NotificationType.MissedCall]: handleMissedCallReceived,
    [NotificationType.Voicemail]: handleVoicemailReceived,
    [NotificationType.Support]: handleGeneralReceived,
    [NotificationType.Communication]: handleGeneralReceived,
    [NotificationType.General]: handleGeneralReceived,
  },
  onStandardPush: notificationStoreActions.incrementBadge,
  shouldRouteVisiblePush: isAndroidBackendCallNotification,
  logger,
});

/** Whether the phone must not show a notification, because the app itself announces what it is about. */
function shouldSuppressForegroundNotification(notification: ReceivedNotification): boolean {
  // Shown only in the background, but for a moment after the user has left the app, Android still asks here.
  if (getNotificationType(notification) === INCOMING_CALL_TYPE)
    return !isNotifiedCall(getNotificationData(notification)?.callId);
  const isBackendCall = isAndroidBackendCallNotification(notification);
  const shouldSuppress = isBackendCall || isIntercomPush(notification);
  const type = labelOf(notification);
  logger.info("Foreground notification suppress check", { type, shouldSuppress: String(shouldSuppress) });
  if (isBackendCall) {
    const reason = "android_backend_call_local_display";
    logger.info("Foreground notification suppressed", { type, reason });
  }
  return shouldSuppress;
}

// Loaded at start-up, before any screen: a notification may be what starts the app.
setNotificationHandler(
  createForegroundHandler({
    suppressMap: FOREGROUND_SUPPRESS_MAP,
    shouldSuppress: shouldSuppressForegroundNotification,
    logger,
  }),
);
