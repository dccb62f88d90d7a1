/*
 * Forwards what XState's inspection reports about the registration to one observer kept in a
 * module variable. `observeOnboarding` fills that variable, and the two report functions read it
 * at each call, so reports made before an observer is set have no effect.
 */
import type { InspectionEvent } from "xstate";
import type { OnboardingEvent } from "./types";

interface OnboardingObserver {
  onSnapshot(snapshot: { status: string; value: unknown }): void;
  onEvent(event: OnboardingEvent): void;
  /** Called when the registration is closed. */
  onUnmount(): void;
}

/**
 * There is a single slot: a second call of `observeOnboarding` replaces the first observer, which
 * then gets no more reports.
 */
let observer: OnboardingObserver | undefined;

/** For the debug sheet, which shows the state of the registration. */
export function observeOnboarding(next: OnboardingObserver): void {
  observer = next;
}

export const reportOnboardingUnmounted = (): void => observer?.onUnmount();

export function reportInspection(inspected: InspectionEvent): void {
  // Inspection covers each actor in the system, and only snapshots of state machines have a
  // `value`. Those of promise actors, for example, have none and are skipped, which is what makes
  // the cast to a snapshot with `value` possible.
  if (inspected.type === "@xstate.snapshot" && "value" in inspected.snapshot)
    observer?.onSnapshot(inspected.snapshot as { status: string; value: unknown });
  // XState sends events of its own, such as `xstate.init`, through the same channel. Their prefix
  // keeps them out, so the observer gets the events sent to the machine. The cast checks nothing
  // at run time.
  if (inspected.type === "@xstate.event" && !inspected.event.type.startsWith("xstate."))
    observer?.onEvent(inspected.event as OnboardingEvent);
}
