// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { change as changeAppState } from "#/src/platform/app-state/index.web";
import "#/src/platform/notifications";
import { setStatus } from "#/src/platform/permissions/statuses";
import { cancelOnboardingAbandonment, scheduleOnboardingAbandonment } from "./onboarding-reminder";

const shown = () => window.__phone.notifications.posted().map(({ request }) => request.identifier);

beforeEach(() => {
  // The delay is played through on a fake clock, so the exact millisecond can be checked.
  vi.useFakeTimers();
  changeAppState("background");
});
afterEach(() => vi.useRealTimers());

it("calls the user back once, twelve seconds after the last time the app was left", async () => {
  // Permission hasn't been granted yet, so nothing may be scheduled.
  await scheduleOnboardingAbandonment("dob");
  await vi.advanceTimersByTimeAsync(12_000);
  expect(shown()).toEqual([]);

  setStatus("notifications", "granted");
  await scheduleOnboardingAbandonment("dob");
  // Cancelling before the time is up must leave nothing to show.
  await cancelOnboardingAbandonment();
  await vi.advanceTimersByTimeAsync(12_000);
  expect(shown()).toEqual([]);

  await scheduleOnboardingAbandonment("dob");
  await vi.advanceTimersByTimeAsync(6000);
  // Replaces the first reminder at 6 seconds and starts the delay anew. The first would have been
  // due at 12 seconds, which falls within the next wait; the second is due at 18, after 11,999 ms
  // and one more.
  await scheduleOnboardingAbandonment("ssn");
  await vi.advanceTimersByTimeAsync(11_999);
  expect(shown()).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  expect(shown()).toEqual(["onboarding-abandonment"]);
});
