/*
 * Drives the warp runtime against the real onboarding machine, with auth and scheduling replaced,
 * and checks the sheet's delayed action with fake timers. The dev store is the real one and shared
 * by all tests, so it is put back before each of them. A helper builds an app whose registration
 * is either on screen or still to come; the tests then read the machine's state and the store.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { createActor } from "xstate";
import { useOnboardingAttributionStore } from "#/src/analytics/registration";
import type { OnboardingEvent } from "#/src/features/onboarding";
import { onboardingMachine } from "#/src/features/onboarding/machine/machine";
import { debugActions, useDebugStore } from "#/src/foundation/debug";
import { createOnboardingDebugRuntime, valueToPath } from "./create-onboarding-debug-runtime";
import { onboardingDevActions, useOnboardingDevStore } from "./dev-store";
import { runAfterDebugSheetDismiss } from "./run-after-debug-sheet-dismiss";
import { WARP_SEQUENCES, WARP_TARGETS, type WarpTargetId } from "./warp-sequences";

// Its screens need a phone.
vi.mock("#/src/features/onboarding", () => import("#/src/features/onboarding/kit/debug-values"));

const dev = useOnboardingDevStore.getState;

/** The runtime over the real machine, which is there once the registration is on screen. */
function createApp({ isOnScreen = true } = {}) {
  const start = () => createActor(onboardingMachine, { input: {} }).start();
  // Not a constant, as reset and comeUp put a new actor in its place; the functions below look it
  // up at each call. While it is undefined, snapshot gives null and can gives false.
  let actor = isOnScreen ? start() : undefined;
  const auth = { markAuthed: vi.fn(), markUnauthed: vi.fn() };
  const runtime = createOnboardingDebugRuntime({
    flow: {
      snapshot: () => actor?.getSnapshot() ?? null,
      can: (event) => actor?.getSnapshot().can(event) ?? false,
      send: (event: OnboardingEvent) => actor?.send(event),
      reset: () => {
        actor = start();
      },
    },
    auth,
    dev: onboardingDevActions,
    getPendingTarget: () => dev().pendingTarget,
    setRouteIntent: () => {},
    schedule: (task) => task(),
  });
  const comeUp = () => {
    actor = start();
    runtime.reportSnapshot(actor.getSnapshot());
  };
  return { runtime, auth, comeUp, state: () => actor?.getSnapshot().value };
}

beforeEach(() => {
  // The true replaces the state instead of merging. A merge would let a lastError from the test
  // before survive, as the initial state has no such key to overwrite it with.
  useOnboardingDevStore.setState(useOnboardingDevStore.getInitialState(), true);
  vi.useFakeTimers();
});

test.each(["organic", "paid"])("every target reaches its step, with an install that was %s", (type) => {
  const { runtime, state } = createApp();
  // One app goes through all the targets, so each warp starts from where the one before ended. The
  // helper's schedule runs a task at once, which is why the state can be read right after the
  // call.
  const reached = WARP_TARGETS.map((target) => {
    useOnboardingAttributionStore.setState({ type, medium: "" } as never);
    runtime.openTarget(target);
    return [target, state()];
  });
  expect(reached).toEqual(WARP_TARGETS.map((target) => [target, WARP_SEQUENCES[target].matches]));
  expect(dev()).toMatchObject({ lastCompletedTarget: "complete", lastError: undefined });
});

test("a target chosen in the signed-in app opens once the registration is there", () => {
  const { runtime, auth, comeUp, state } = createApp({ isOnScreen: false });
  runtime.openTarget("birthday");
  expect(auth.markAuthed).toHaveBeenCalledWith(false);
  expect(dev().pendingTarget).toBe("birthday");
  // Plays the registration screen coming up: the snapshot it reports is what makes the runtime
  // open the waiting target.
  comeUp();
  expect(state()).toBe("birthday");
  expect(dev()).toMatchObject({ pendingTarget: undefined, lifecycle: { actorReady: true } });
  runtime.finishMock();
  expect(auth.markAuthed).toHaveBeenLastCalledWith(true);
});

test("what can't be done is told", () => {
  const away = createApp({ isOnScreen: false });
  away.runtime.fireEvent({ type: "BACK" });
  expect(dev().lastError).toBe("Enter onboarding before firing events.");
  away.runtime.resetFlow();
  expect(dev().lastError).toBe("Enter onboarding before resetting the flow.");
  // With no registration the target stays pending, and the unmount then turns it into an error.
  away.runtime.openTarget("ssn");
  away.runtime.reportUnmounted();
  expect(dev()).toMatchObject({
    pendingTarget: undefined,
    lastError: "Onboarding flow unmounted before the target opened.",
  });
  const { runtime } = createApp();
  runtime.fireEvent({ type: "EXIT" });
  expect(dev().lastError).toBe("EXIT is not accepted from the current state.");
  runtime.openTarget("no-such-step" as WarpTargetId);
  expect(dev().lastError).toBeTruthy();
});

test("a state's place is one text", () => {
  expect(
    [{ "acquire-number": "pending" }, "welcome", null, { a: "b", c: { d: "e" } }].map(valueToPath),
  ).toEqual(["acquire-number.pending", "welcome", "null", "a.b | c.d.e"]);
});

test("an action waits until the sheet has gone, and the latest one counts", async () => {
  const [first, second] = [vi.fn(), vi.fn()];
  debugActions.setPanelOpen(true);
  runAfterDebugSheetDismiss(first);
  runAfterDebugSheetDismiss(second);
  expect(useDebugStore.getState().panelOpen).toBe(false);
  await vi.advanceTimersByTimeAsync(300);
  // At 300 ms the sheet opens again and is closed at once, which sets the deadline anew: 300 + 500
  // = 800. So 499 ms later, at 799, nothing has run, and the next millisecond brings the second
  // action alone.
  debugActions.setPanelOpen(true);
  expect(useDebugStore.getState().panelOpen).toBe(false);
  await vi.advanceTimersByTimeAsync(499);
  expect(second).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect([first.mock.calls.length, second.mock.calls.length]).toEqual([0, 1]);
  runAfterDebugSheetDismiss(first);
  expect(first).toHaveBeenCalledOnce();
});
