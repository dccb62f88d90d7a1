/*
 * Checks the haptic helpers against the fake phone, which records what was played as strings. The
 * cases cover normal play, silence when the phone disallows haptics, and a rejected request that
 * must not surface.
 */
import { afterEach, expect, it, vi } from "vitest";
import { haptics } from "#/src/platform/haptics";
import {
  playAndroidHaptic,
  playImpactHaptic,
  playNotificationHaptic,
  playSelectionHaptic,
  playTabSelectionHaptic,
} from "./haptics";

const playAll = () => {
  playSelectionHaptic();
  playTabSelectionHaptic();
  playImpactHaptic("medium");
  playNotificationHaptic("success");
  playAndroidHaptic("CONFIRM");
};

// The fake phone is shared by the tests, so the silenced state and the recorded list would
// otherwise leak into the next one.
afterEach(() => {
  __phone.deviceInfo.set({ allowsHaptics: true });
  // Empties the recorded array in place, so that whoever holds a reference to it sees it empty
  // too.
  __phone.haptics.played.length = 0;
});

it("plays each kind of feedback", () => {
  playAll();
  expect(__phone.haptics.played).toEqual([
    "selection",
    "selection",
    "impact:medium",
    "notification:success",
    "android:CONFIRM",
  ]);
});

it("keeps still on a silenced phone", () => {
  __phone.deviceInfo.set({ allowsHaptics: false });
  playAll();
  expect(__phone.haptics.played).toEqual([]);
});

it("says nothing of a pattern the phone cannot play", async () => {
  const unhandled = vi.fn();
  process.on("unhandledRejection", unhandled);
  vi.spyOn(haptics, "impact").mockRejectedValueOnce(new Error("unknown pattern"));
  playImpactHaptic("heavy");
  // An unhandled rejection is reported only after pending promise callbacks have run, so the test
  // lets a timer turn pass before it removes the listener and looks.
  await new Promise((resolve) => setTimeout(resolve));
  process.off("unhandledRejection", unhandled);
  expect(unhandled).not.toHaveBeenCalled();
});
