/*
 * Tests the permission store and the two prompts that follow sign-in, with native calls replaced
 * by mocks. The first tests cover shared readings and a prompt answered during one. The others
 * check when a prompt appears, and when the push token is stored and a sync requested.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { getDevicePushTokenAsync } from "#/src/platform/notifications";
import { MavuPermissions } from "#/src/platform/permissions";
import { setDeviceSyncRef } from "#/src/services/device/registration";
import { useNotificationStore } from "#/src/services/notifications/store";
import { createPermissionRecord, type PermissionRecord, permissionsActions, usePermissionsStore } from ".";
import { requestMicrophonePermission, requestNotificationsPermission } from "./post-auth";

vi.mock("#/src/platform/notifications", () => ({
  getDevicePushTokenAsync: vi.fn(async () => ({ data: 42 })),
  setBadgeCountAsync: vi.fn(async () => true),
}));

const DENIED = createPermissionRecord("denied");

beforeEach(() => {
  vi.restoreAllMocks();
  // Sets the same object each time, so that `toBe(DENIED)` can prove that nothing was written.
  usePermissionsStore.setState({ statuses: DENIED });
});

test("readings at the same time share one call, and a failed one doesn't block the next", async () => {
  const next: PermissionRecord = { ...DENIED, microphone: "granted" };
  const read = vi
    .spyOn(MavuPermissions, "checkAllPermissions")
    .mockRejectedValueOnce(new Error("no answer"))
    .mockResolvedValue(next);
  await expect(permissionsActions.checkAll()).rejects.toThrow("no answer");
  expect(usePermissionsStore.getState().statuses).toBe(DENIED);

  const answers = await Promise.all([permissionsActions.checkAll(), permissionsActions.checkAll()]);
  expect(answers).toEqual([next, next]);
  // Two, not three: the failed reading, and one that the pair shares.
  expect(read).toHaveBeenCalledTimes(2);
  expect(usePermissionsStore.getState().statuses).toBe(next);

  // An equal copy must not replace the stored object, which `toBe` tells by identity.
  read.mockResolvedValue({ ...next });
  await permissionsActions.checkAll();
  expect(usePermissionsStore.getState().statuses).toBe(next);
});

test("a prompt that is answered while all are read counts more than what was read", async () => {
  vi.spyOn(MavuPermissions, "requestPermission").mockResolvedValue("granted");
  vi.spyOn(MavuPermissions, "checkAllPermissions").mockImplementation(async () => {
    // Answers a prompt after `readAll` has noted the old statuses. The record returned below still
    // has contacts as denied, yet granted must win.
    await permissionsActions.request("contacts");
    return { ...DENIED, location: "blocked" };
  });
  await permissionsActions.checkAll();
  expect(usePermissionsStore.getState().statuses).toEqual({
    ...DENIED,
    contacts: "granted",
    location: "blocked",
  });
});

// Each row has the status before, the prompt's answer, the expected number of prompts and the
// expected syncs. Only denied leads to a prompt, and only granted, old or new, leads to a sync.
test.each([
  ["denied", "granted", 1, ["token_change"]],
  ["denied", "denied", 1, []],
  ["granted", undefined, 0, ["token_change"]],
  ["blocked", undefined, 0, []],
  ["limited", undefined, 0, []],
] as const)("notifications that are %s and answered %s", async (status, answer, prompts, syncs) => {
  // Set again for each row, so that nothing depends on what `restoreAllMocks` leaves of the
  // module's mock.
  vi.mocked(getDevicePushTokenAsync).mockResolvedValue({ data: 42 });
  const requested: string[] = [];
  setDeviceSyncRef((source) => requested.push(source));
  useNotificationStore.setState({ deviceToken: null });
  usePermissionsStore.setState({ statuses: { ...DENIED, notifications: status } });
  const ask = vi.spyOn(MavuPermissions, "requestPermission").mockResolvedValue(answer ?? "denied");

  await requestNotificationsPermission();

  expect(ask).toHaveBeenCalledTimes(prompts);
  expect(requested).toEqual(syncs);
  expect(useNotificationStore.getState().deviceToken).toBe(syncs.length > 0 ? "42" : null);
});

test("the microphone is asked for only while the phone still shows its prompt", async () => {
  const ask = vi.spyOn(MavuPermissions, "requestPermission").mockResolvedValue("blocked");
  await requestMicrophonePermission();
  // The first answer has put "blocked" into the store, so this call finds nothing to ask.
  await requestMicrophonePermission();
  expect(ask).toHaveBeenCalledTimes(1);
});
