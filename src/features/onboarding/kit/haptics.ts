/*
 * Maps onboarding events to the names of Android haptic effects and plays them through
 * playAndroidHaptic. The effects for outcomes depend on the system's API level, and those for
 * typing are limited in rate.
 */
import { useRef } from "react";
import { playAndroidHaptic } from "#/src/design-system/haptics";
import { systemInfo } from "#/src/platform/device-info/system";

type OnboardingImpact = "heavy" | "medium" | "rigid" | "light" | "soft";

const IMPACTS = {
  heavy: "LONG_PRESS",
  medium: "CONTEXT_CLICK",
  rigid: "CONTEXT_CLICK",
  light: "KEYBOARD_TAP",
  soft: "KEYBOARD_TAP",
} as const satisfies Record<OnboardingImpact, string>;

const OUTCOMES_API_LEVEL = 30;
/**
 * Asked at each call, so nothing is fixed when the module loads.
 */
const knowsOutcomes = () => systemInfo.getApiLevel() >= OUTCOMES_API_LEVEL;

export const playOnboardingImpact = (strength: OnboardingImpact): void =>
  playAndroidHaptic(IMPACTS[strength] ?? "KEYBOARD_TAP");
export const playOnboardingSelection = (): void => playAndroidHaptic("VIRTUAL_KEY");
export const playOnboardingError = (): void => playAndroidHaptic(knowsOutcomes() ? "REJECT" : "LONG_PRESS");
export const playOnboardingSuccess = (): void =>
  playAndroidHaptic(knowsOutcomes() ? "CONFIRM" : "CONTEXT_CLICK");

const INPUT_INTERVAL_MS = 100;

/** Vibrates shortly for each typed digit. If many come at once, as from a held key, only some vibrate. */
export function useOnboardingInputHaptic(): () => void {
  // Minus infinity lets the first tap through at any clock time.
  const lastPlayed = useRef(Number.NEGATIVE_INFINITY);
  return () => {
    const now = Date.now();
    // A dropped call leaves the time as it is, so a held key still vibrates about every 100 ms.
    if (now - lastPlayed.current < INPUT_INTERVAL_MS) return;
    lastPlayed.current = now;
    playAndroidHaptic("KEYBOARD_TAP");
  };
}
