/*
 * Holds both tokens and the badge count in one store, with actions that also work outside React.
 * Counting up changes the store first and then passes the same number to the system. Clearing
 * takes three separate steps, for the system's badge, the store and the native counter.
 */
import { getLogger } from "#/src/foundation/logger";
import { createKeptStore } from "#/src/foundation/storage/kept-store";
import { MavuAppBridge } from "#/src/platform/app-bridge";
import { setBadgeCountAsync } from "#/src/platform/notifications";

interface NotificationState {
  deviceToken: string | null;
  voipToken: string | null;
  /** Visible pushes since the badge was last cleared. */
  badgeCount: number;
}

const INITIAL_STATE: NotificationState = { deviceToken: null, voipToken: null, badgeCount: 0 };

export const useNotificationStore = createKeptStore("notifications", () => INITIAL_STATE);

const set = useNotificationStore.setState;

export const notificationStoreActions = {
  setDeviceToken: (deviceToken: string | null) => set({ deviceToken }),
  setVoipToken: (voipToken: string | null) => set({ voipToken }),
  incrementBadge() {
    const badgeCount = useNotificationStore.getState().badgeCount + 1;
    set({ badgeCount });
    // The store's count stands even if the system refuses the badge.
    setBadgeCountAsync(badgeCount).catch(() => {});
  },
  /** The system's own badge is left to the caller. */
  clearBadge: () => set({ badgeCount: 0 }),
  reset: () => set(INITIAL_STATE),
};

/** Clears all badges, even if one of them fails. */
export async function clearNotificationBadge(): Promise<void> {
  const logger = getLogger("notifications");
  const steps: [failure: string, clear: () => unknown][] = [
    ["OS badge clear failed", () => setBadgeCountAsync(0)],
    ["notification store badge clear failed", notificationStoreActions.clearBadge],
    ["notification badge counter reset failed", () => MavuAppBridge.resetNotificationBadgeCount()],
  ];
  for (const [failure, clear] of steps) {
    // The `try` sits inside the loop, and the `await` turns a rejection into a throw: either kind
    // of failure is logged, and the next step still runs.
    try {
      await clear();
    } catch (error) {
      logger.error(failure, { error });
    }
  }
}
