/*
 * Checks how a location request settles when the phone refuses, stays silent or keeps the user
 * reading. Fake timers stand in for the waiting, and the app state is changed by hand.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { change as changeAppState } from "#/src/platform/app-state/index.web";
import { MavuPermissions, type NativePermissionStatus } from "#/src/platform/permissions";
import { requestLocationPermissionWithFallback } from "./lookup-sources";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Stands for a phone that gives no answer, so only a timeout can end the wait.
 */
const never = () => new Promise<never>(() => {});

// Null means no answer. The silent phone needs 9500 ms: 8000 for the request, then 1500 for the
// check that follows its "denied".
test.each<[string, string, NativePermissionStatus | null, NativePermissionStatus | null, number]>([
  ["a refusal that was the last one", "blocked", "denied", "blocked", 0],
  ["a refusal taken back meanwhile", "granted", "denied", "granted", 0],
  ["a prompt that never answers", "granted", null, "granted", 8000],
  ["a phone that stays silent", "denied", null, null, 9500],
  ["a phone without a location", "unavailable", "unavailable", "granted", 0],
])("after %s the location counts as %s", async (_, status, requested, checked, ms) => {
  vi.spyOn(MavuPermissions, "requestPermission").mockImplementation(async () => requested ?? never());
  vi.spyOn(MavuPermissions, "checkPermission").mockImplementation(async () => checked ?? never());
  const answer = requestLocationPermissionWithFallback();
  // The async variant lets promises settle between timers, so the check's timer, set only after
  // the request's has ended, fires too.
  await vi.advanceTimersByTimeAsync(ms);
  expect(await answer).toBe(status);
});

test("a user may read the system's prompt for as long as they like", async () => {
  let allow = () => {};
  vi.spyOn(MavuPermissions, "requestPermission").mockReturnValue(
    new Promise((resolve) => {
      allow = () => resolve("granted");
    }),
  );
  const check = vi.spyOn(MavuPermissions, "checkPermission").mockResolvedValue("denied");
  const answer = requestLocationPermissionWithFallback();
  // Going to the background stops the 8000 ms timer, so the 60 seconds don't count. Coming back
  // starts it afresh, and only 100 ms pass before the answer.
  changeAppState("background");
  await vi.advanceTimersByTimeAsync(60_000);
  changeAppState("active");
  await vi.advanceTimersByTimeAsync(100);
  allow();
  expect(await answer).toBe("granted");
  expect(check).not.toHaveBeenCalled();
});
