/*
 * Checks that clearing the badges goes on after one of them has failed.
 */
import { expect, test, vi } from "vitest";
import { MavuAppBridge } from "#/src/platform/app-bridge";
import { setBadgeCountAsync } from "#/src/platform/notifications";
import { clearNotificationBadge, notificationStoreActions, useNotificationStore } from "./store";

vi.mock("#/src/platform/notifications", () => ({ setBadgeCountAsync: vi.fn(async () => true) }));

test("one badge that cannot be cleared doesn't keep the others", async () => {
  notificationStoreActions.incrementBadge();
  notificationStoreActions.incrementBadge();
  expect(setBadgeCountAsync).toHaveBeenLastCalledWith(2);

  // Rejects one call only, the next: the system badge, which is the first step of the clearing.
  // The other two are reached only if each step catches its own failure.
  vi.mocked(setBadgeCountAsync).mockRejectedValueOnce(new Error("no launcher"));
  const resetNative = vi.spyOn(MavuAppBridge, "resetNotificationBadgeCount");
  await clearNotificationBadge();
  expect(useNotificationStore.getState().badgeCount).toBe(0);
  expect(resetNative).toHaveBeenCalled();
});
