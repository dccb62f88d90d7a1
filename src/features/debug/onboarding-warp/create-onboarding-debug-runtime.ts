/*
 * Steers the onboarding flow from the debug tools: entering it, jumping to a step, firing single
 * events and leaving again. A jump resets the flow and replays the target's events. If no flow is
 * running, the target is stored as pending and drain runs it once there is an actor. The flow's
 * owner has to call reportSnapshot and reportUnmounted, as these pick up a waiting target or
 * report that it was lost.
 */
import type { OnboardingEvent } from "#/src/features/onboarding";
import type { OnboardingDevActions } from "./dev-store";
import { prepareOnboardingWarpTarget } from "./prepare-warp-target";
import { RESET_WARP_EVENT, WARP_SEQUENCES, type WarpTargetId } from "./warp-sequences";

interface FlowSnapshot {
  status: string;
  value: unknown;
}

interface RuntimeDependencies {
  flow: {
    snapshot(): FlowSnapshot | null;
    can(event: OnboardingEvent): boolean;
    send(event: OnboardingEvent): void;
    reset(): void;
  };
  auth: { markAuthed(onboarded: boolean): void; markUnauthed(): void };
  dev: OnboardingDevActions;
  getPendingTarget(): WarpTargetId | undefined;
  setRouteIntent(on: boolean): void;
  prepareTarget?(target: WarpTargetId): void;
  now?(): number;
  schedule?(task: () => void): void;
}

/** A state's place as one text: "acquire-number.pending". */
export function valueToPath(value: unknown): string {
  if (typeof value === "string") return value;
  if (typeof value !== "object" || value === null) return String(value);
  // Nested states are joined with dots and parallel ones with bars: { a: "x", b: { c: "y" } }
  // gives "a.x | b.c.y".
  return Object.entries(value)
    .map(([name, inner]) => `${name}.${valueToPath(inner)}`)
    .join(" | ");
}

/** Takes the app into the registration, to any of its steps, and back out again. */
export function createOnboardingDebugRuntime({
  flow,
  auth,
  dev,
  getPendingTarget,
  setRouteIntent,
  prepareTarget = prepareOnboardingWarpTarget,
  now = Date.now,
  schedule = queueMicrotask,
}: RuntimeDependencies) {
  // Asked anew each time, because the flow can mount and unmount between two calls.
  const hasActor = () => flow.snapshot() !== null;

  // Starts from a reset so that the events are replayed from a known state, whatever step the flow
  // was in. An error stops the replay and becomes lastError. The pending target is cleared in
  // either case, so a failing one is not tried again by the next drain.
  function run(target: WarpTargetId) {
    let failure: string | undefined;
    try {
      prepareTarget(target);
      flow.reset();
      flow.send(RESET_WARP_EVENT);
      for (const event of WARP_SEQUENCES[target].events) flow.send(event);
    } catch (error) {
      failure = error instanceof Error ? error.message : String(error);
    }
    dev.setPendingTarget();
    dev.setLastCompletedTarget(failure === undefined ? target : undefined);
    dev.setLastError(failure);
    setRouteIntent(false);
  }

  // May be scheduled more than once for one target. The first run clears it, so later ones find
  // nothing to do; without an actor the target stays pending.
  function drain() {
    const target = getPendingTarget();
    if (target && hasActor()) run(target);
  }

  function enter() {
    dev.setBypassActive(true);
    dev.setLastCompletedTarget();
    dev.setLastError();
    setRouteIntent(true);
  }

  // Clears the pending target before the auth change that follows, so an unmount caused by leaving
  // is not reported as a lost target.
  function leave() {
    dev.setPendingTarget();
    dev.setLastError();
    dev.setBypassActive(false);
    setRouteIntent(false);
  }

  return {
    enterOnboarding() {
      enter();
      auth.markAuthed(false);
    },
    openTarget(target: WarpTargetId) {
      enter();
      if (hasActor()) return run(target);
      // Stored before markAuthed, so that the target is already waiting if that call brings up the
      // flow.
      dev.setPendingTarget(target);
      auth.markAuthed(false);
      // If the actor is not there by then, the next reportSnapshot schedules another drain.
      schedule(drain);
    },
    resetFlow() {
      if (!hasActor()) return dev.setLastError("Enter onboarding before resetting the flow.");
      dev.setPendingTarget();
      dev.setLastError();
      flow.reset();
      flow.send(RESET_WARP_EVENT);
    },
    fireEvent(event: OnboardingEvent) {
      if (!hasActor()) return dev.setLastError("Enter onboarding before firing events.");
      // An event that the current state does not accept is reported as an error and never sent.
      if (!flow.can(event)) return dev.setLastError(`${event.type} is not accepted from the current state.`);
      dev.setLastError();
      flow.send(event);
    },
    finishMock() {
      leave();
      auth.markAuthed(true);
    },
    resetToUnauthed() {
      leave();
      auth.markUnauthed();
    },
    reportSnapshot({ status, value }: FlowSnapshot) {
      dev.setLifecycle({
        mounted: true,
        actorReady: true,
        status,
        stateValue: valueToPath(value),
        updatedAt: now(),
      });
      setRouteIntent(false);
      // Deferred, so that the replay does not send events while the flow is still reporting this
      // snapshot.
      schedule(drain);
    },
    reportUnmounted() {
      const wasPending = getPendingTarget() !== undefined;
      dev.setLifecycle({ mounted: false, actorReady: false, updatedAt: now() });
      // A target still waiting here can no longer open in this flow, so it is dropped with an
      // error instead of starting unexpectedly at a later mount.
      if (wasPending) {
        dev.setPendingTarget();
        dev.setLastCompletedTarget();
        dev.setLastError("Onboarding flow unmounted before the target opened.");
      }
      setRouteIntent(false);
    },
  };
}
