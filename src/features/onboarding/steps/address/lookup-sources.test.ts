import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { change as changeAppState } from "#/src/platform/app-state/index.web";
import { MavuPermissions, type NativePermissionStatus } from "#/src/platform/permissions";
import { boundedLookupProvider as provider, requestLocationPermissionWithFallback } from "./lookup-sources";

const { requests, neverAnswering } = vi.hoisted(() => {
  const requests: AbortSignal[] = [];
  return {
    requests,
    neverAnswering: (...args: unknown[]) => {
      requests.push(args.at(-1) as AbortSignal);
      return new Promise(() => {});
    },
  };
});

vi.mock("#/src/features/address", () => ({
  fetchSuggestions: neverAnswering,
  fetchAddressFromPlace: neverAnswering,
  fetchAddressFromQuery: neverAnswering,
  fetchAddressSuggestionsFromCoordinates: neverAnswering,
}));
beforeEach(() => {
  vi.useFakeTimers();
  requests.length = 0;
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test.each([
  ["a place", () => provider.fetchAddressFromPlace("p", "US"), null],
  ["typed text", () => provider.fetchAddressFromQuery("12 Main St", "US"), null],
  ["a position", () => provider.fetchAddressSuggestionsFromCoordinates(1, 2, "US"), []],
])("a search for %s that takes too long finds nothing, and is taken back", async (_, search, nothing) => {
  const found = search();
  await vi.advanceTimersByTimeAsync(7999);
  expect(requests[0]?.aborted).toBe(false);
  await vi.advanceTimersByTimeAsync(1);
  expect(await found).toEqual(nothing);
  expect(requests[0]?.aborted).toBe(true);
});

test("suggestions that take too long are a failure, not an address unknown", async () => {
  const failure = expect(provider.fetchSuggestions("12 Main", "US")).rejects.toMatchObject({
    name: "TimeoutError",
  });
  await vi.advanceTimersByTimeAsync(8000);
  await failure;
  expect(requests[0]?.aborted).toBe(true);
});

test("a search that the screen takes back is taken back from the service, now or before it began", () => {
  const screen = new AbortController();
  void provider.fetchSuggestions("12 Main", "US", screen.signal);
  expect(requests[0]?.aborted).toBe(false);
  screen.abort();
  void provider.fetchSuggestions("12 Main St", "US", screen.signal);
  expect(requests.map(({ aborted }) => aborted)).toEqual([true, true]);
});

const never = () => new Promise<never>(() => {});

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
  changeAppState("background");
  await vi.advanceTimersByTimeAsync(60_000);
  changeAppState("active");
  await vi.advanceTimersByTimeAsync(100);
  allow();
  expect(await answer).toBe("granted");
  expect(check).not.toHaveBeenCalled();
});
