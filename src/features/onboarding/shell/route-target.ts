/*
 * Translates the meta of the machine's current step into a route and the keyboard settings for it,
 * and compares two steps to describe the move between them. The functions are pure: they neither
 * navigate nor touch the keyboard, but return values for their callers to act on.
 */
import type { Href } from "expo-router";
import { type MachineSnapshotView, resolveStep } from "../flow/meta";
import type { OnboardingTransitionKind } from "../kit";
import type { OnboardingStateMeta, OnboardingStepScreen } from "../machine/steps";

/** The screen that belongs to the machine's state. */
export interface OnboardingRouteTarget {
  /** Null keeps the current screen. */
  href: Href | null;
  screen: OnboardingStepScreen | null;
  hasInput: boolean;
  preserveKeyboardOnEntry: boolean;
  inputKeyboardType: "default" | NonNullable<OnboardingStateMeta["inputKeyboardType"]>;
}

/**
 * Shared by all calls that find no target, so they return the same reference. It must not be
 * mutated.
 */
export const NO_TARGET: OnboardingRouteTarget = {
  href: null,
  screen: null,
  hasInput: false,
  preserveKeyboardOnEntry: false,
  inputKeyboardType: "default",
};

export function resolveOnboardingRouteTarget(
  snapshot: Pick<MachineSnapshotView, "getMeta">,
): OnboardingRouteTarget {
  const step = resolveStep<OnboardingStateMeta>(snapshot);
  // Only an explicit false blocks the route; a step that leaves `routable` out can be shown.
  if (!step || step.meta.routable === false) return NO_TARGET;
  // `hasInput` has to come first, since the next default reads it: a step with a field preserves
  // the keyboard unless its meta says otherwise.
  const { screen, hasInput = false, preserveKeyboardOnEntry = hasInput, inputKeyboardType } = step.meta;
  return {
    href: step.href,
    screen,
    hasInput,
    preserveKeyboardOnEntry,
    inputKeyboardType: inputKeyboardType ?? "default",
  };
}

export function resolveOnboardingTransitionKind({
  previousHasInput,
  nextHasInput,
}: {
  previousHasInput: boolean;
  nextHasInput: boolean;
}): OnboardingTransitionKind {
  // From a step with a field to one without, this gives `input-to-non-input`.
  return `${previousHasInput ? "input" : "non-input"}-to-${nextHasInput ? "input" : "non-input"}`;
}

/** Whether the keyboard stays open, as it does between two steps with a field. */
export const shouldBridgeKeyboardTransition = (transition: {
  previousScreen: OnboardingStepScreen | null;
  nextScreen: OnboardingStepScreen | null;
  previousHasInput: boolean;
  nextHasInput: boolean;
  nextPreserveKeyboardOnEntry: boolean;
}): boolean =>
  transition.previousScreen !== null &&
  transition.nextScreen !== null &&
  transition.previousScreen !== transition.nextScreen &&
  transition.previousHasInput &&
  transition.nextHasInput &&
  transition.nextPreserveKeyboardOnEntry;

/**
 * `typeof null` is also "object", hence the `?.`. A null href becomes undefined and matches no
 * path.
 */
const pathOf = (href: Href | null) => (typeof href === "object" ? href?.pathname : href);

/**
 * True in this direction only; the way back from phone to welcome is an ordinary transition.
 */
export const shouldCompleteTransitionImmediately = ({
  previousHref,
  nextHref,
}: {
  previousHref: Href | null;
  nextHref: Href | null;
}): boolean => pathOf(previousHref) === "/welcome" && pathOf(nextHref) === "/phone";
