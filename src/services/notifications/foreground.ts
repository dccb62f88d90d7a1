import type { Logger } from "#/src/foundation/logger";
import type { NotificationHandler, ReceivedNotification } from "#/src/platform/notifications";
import { asObject, getNotificationPayloadType } from "./payload";

/** The name of the route on screen; the root layout keeps it. */
export const currentRouteRef = { current: "" };

interface ForegroundOptions {
  /** By type, the routes on which a notification stays silent. */
  suppressMap: Readonly<Record<string, readonly string[]>>;
  shouldSuppress?(notification: ReceivedNotification): boolean;
  logger?: Logger;
}

const present = (shown: boolean) => ({
  shouldPlaySound: shown,
  shouldSetBadge: shown,
  shouldShowBanner: shown,
  shouldShowList: shown,
});

/** Decides whether the phone presents a notification that arrives while the app is in front. */
export function createForegroundHandler({
  suppressMap,
  shouldSuppress,
  logger,
}: ForegroundOptions): NotificationHandler {
  return {
    async handleNotification(notification) {
      if (shouldSuppress?.(notification)) {
        logger?.debug("Suppressed via predicate");
        return present(false);
      }
      const { data, title } = notification.request.content;
      const type = getNotificationPayloadType(asObject(data));
      const route = currentRouteRef.current;
      if (type && suppressMap[type]?.includes(route)) {
        logger?.info("Suppressed foreground push", { type, route, reason: "route_suppression" });
        return present(false);
      }
      logger?.debug("Foreground push → show", { type: type ?? "unknown", title, route });
      return present(true);
    },
    handleSuccess() {},
    handleError: (id, error) => logger?.error("Foreground display failed", { id, error }),
  };
}
