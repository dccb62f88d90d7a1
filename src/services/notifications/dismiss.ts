import { getLogger } from "#/src/foundation/logger";
import { dismissNotificationAsync, getPresentedNotificationsAsync } from "#/src/platform/notifications";
import { getNotificationData } from "./payload";
import type { NotificationData } from "./types";

/**
 * Removes notifications that are no longer needed from the phone's list. `isDone` decides by a notification's data:
 * `dismissNotifications(({ callSid }) => callSid === deleted.call_sid)`. Never rejects.
 */
export async function dismissNotifications(isDone: (data: NotificationData) => boolean): Promise<void> {
  try {
    const done = (await getPresentedNotificationsAsync()).filter((notification) =>
      isDone(getNotificationData(notification) ?? {}),
    );
    await Promise.all(done.map(({ request }) => dismissNotificationAsync(request.identifier)));
  } catch (error) {
    getLogger("notifications").warn("Notifications stay in the phone's list", { error });
  }
}
