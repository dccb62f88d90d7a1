// @vitest-environment jsdom
import { act, cleanup, render, screen } from "@testing-library/react";
import type { ReactNode } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createTestBackend } from "#/src/api/testing";
import { AuthProvider, authClient } from "#/src/services/auth/auth-client";
import { ONBOARDING_FLOW_STORAGE_KEY } from "#/src/services/auth/onboarding-gate";
import { authRoutingActions, useAuthRoutingStore } from "#/src/services/auth/routing";
import { AuthFlowProvider, useAuthFlow } from "../auth/auth-flow";
import { configureFlowStorage } from "../flow/storage";
import {
  BackNavigationProvider,
  OnboardingTransitionProvider,
  useOnboardingTransitionPhase,
  useRegisterBackNavigationLock,
} from "../kit";
import { OnboardingFlow } from "../machine/flow";
import { OnboardingBackCoordinator } from "./back-navigation";
import { CompletionWatcher } from "./completion-watcher";
import { shouldTriggerOnboardingEdgeBackGesture } from "./edge-back-gesture";
import { OnboardingKeyboardRouter } from "./keyboard-router";
import { SessionEndWatcher } from "./session-end";

/**
 * Vitest moves `vi.mock` above the imports, so whatever its factories use must be created by
 * `vi.hoisted`. Tests change the fields of `route` to imitate what the navigator reports.
 */
const { router, route, closePage, signOut } = vi.hoisted(() => ({
  closePage: vi.fn(),
  router: { replace: vi.fn(), back: vi.fn() },
  route: { isFocused: true, segments: ["(onboarding)"], onRemove: (_event: object) => {} },
  signOut: vi.fn(() => Promise.resolve()),
}));

vi.mock("expo-router", () => ({
  router: { canGoBack: () => true, back: closePage },
  // Not the same object as the imported `router` above. The two have separate `back` spies, so a
  // test can tell closing a page over the registration from going back inside it.
  useRouter: () => router,
  // Read during render, so a changed `route.isFocused` or `route.segments` counts only after the
  // next render, which tests cause with `show`.
  useIsFocused: () => route.isFocused,
  useSegments: () => route.segments,
  useFocusEffect: vi.fn(),
  // Keeps the latest listener in `route.onRemove`, so that a test can call it as the navigator
  // would. Unsubscribing does nothing here.
  useNavigation: () => ({
    addListener: (_: string, listener: typeof route.onRemove) => {
      route.onRemove = listener;
      return () => {};
    },
  }),
}));
// Only the hook is replaced; the module's other exports stay real.
vi.mock("#/src/foundation/sign-out", async (original) => ({
  ...(await original<object>()),
  useSignOut: () => signOut,
}));

let stored: Map<string, string>;

// Fake timers let `settle` end a transition without waiting. `clearAllMocks` forgets the calls but
// leaves the implementations in place. `route` is reset in place because the mocks hold on to this
// very object.
beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  Object.assign(route, { isFocused: true, segments: ["(onboarding)"] });
  stored = new Map();
  configureFlowStorage({
    getItem: (key) => stored.get(key) ?? null,
    setItem: (key, value) => void stored.set(key, value),
    removeItem: (key) => void stored.delete(key),
  });
});
// Unmounting comes first, so that effects which clear their timers still do so on the fake clock.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

/**
 * Takes the place of a step. It shows the transition phase and the phone number as text, sets the
 * number when clicked, and blocks going back while `locked` is true.
 */
function Probe({ locked }: { locked?: boolean }) {
  useRegisterBackNavigationLock(locked === true);
  const { rawPhone, setRawPhone } = useAuthFlow();
  return (
    <>
      <span data-testid="phase">{useOnboardingTransitionPhase()}</span>
      <button type="button" onClick={() => setRawPhone("3125550142")}>
        {rawPhone || "none"}
      </button>
    </>
  );
}

/**
 * Mounts the shell's invisible parts under the providers they need, without the stack, top bar and
 * footer. `show` renders the same tree with another child, so the providers keep their state
 * between calls.
 */
function open(probe: ReactNode = <Probe />) {
  const { wrapper: Backend } = createTestBackend({});
  const frame = (child: ReactNode) => (
    <Backend>
      <AuthProvider client={authClient}>
        <AuthFlowProvider>
          <OnboardingFlow.Provider>
            <OnboardingTransitionProvider>
              <BackNavigationProvider>
                <OnboardingKeyboardRouter />
                <OnboardingBackCoordinator />
                <CompletionWatcher />
                <SessionEndWatcher />
                {child}
              </BackNavigationProvider>
            </OnboardingTransitionProvider>
          </OnboardingFlow.Provider>
        </AuthFlowProvider>
      </AuthProvider>
    </Backend>
  );
  const { rerender } = render(frame(probe));
  return { show: (child: ReactNode) => rerender(frame(child)) };
}

/**
 * `act` runs the effects that follow from the event, so an `expect` on the next line already sees
 * the navigation.
 */
const send = (event: Parameters<typeof OnboardingFlow.send>[0]) => act(() => OnboardingFlow.send(event));
/**
 * The back key is imitated by releasing Escape on the document.
 */
const pressBack = () => act(() => document.dispatchEvent(new KeyboardEvent("keyup", { key: "Escape" })));
const phase = () => screen.getByTestId("phase").textContent;
const state = () => OnboardingFlow.snapshot()?.value;
/**
 * Long enough for a transition to get from "navigating" back to "idle".
 */
const settle = () => act(() => vi.advanceTimersByTime(250));
const phone = { countryCode: "US", phoneNumber: "+13125550142" };

/**
 * Completes the code step with `authEntryCompleted`, the flag without which `SessionEndWatcher`
 * doesn't reset the flow.
 */
function reachNameStep() {
  send({ type: "BEGIN" });
  send({ type: "SUBMIT.phoneNumber", ...phone });
  settle();
  send({ type: "SUBMIT.otp", serverContext: { authEntryCompleted: true } });
  settle();
}

test("the screen follows the flow, once for each step", () => {
  open();
  expect(router.replace.mock.calls).toEqual([["/welcome"]]);
  expect(phase()).toBe("idle");
  send({ type: "BEGIN" });
  // The move from welcome to phone counts as complete at once, while the next one, from phone to
  // code, goes through "navigating".
  expect(phase()).toBe("idle");
  send({ type: "SUBMIT.phoneNumber", ...phone });
  expect(phase()).toBe("navigating");
  settle();
  expect(phase()).toBe("idle");
  send({ type: "SUBMIT.otp", serverContext: { authEntryCompleted: true } });
  // Each letter changes the flow's context but not its step, so the three updates must add no
  // further call to `replace`.
  for (const value of ["A", "Ad", "Ada"]) send({ type: "UPDATE.name", value });
  expect(router.replace.mock.calls.flat()).toEqual(["/welcome", "/phone", "/otp", "/name-capture"]);
});

test("a page over the registration stays until it is closed", async () => {
  const { show } = open();
  // Imitates another page lying over the registration.
  route.isFocused = false;
  show(<Probe />);
  send({ type: "BEGIN" });
  pressBack();
  // Waits for dynamic imports that are still loading before the calls are counted.
  await vi.dynamicImportSettled();
  expect(closePage).toHaveBeenCalledTimes(1);
  expect(state()).toBe("phone");
  // The one call is the initial "/welcome". The flow has moved on to the phone step, but its route
  // is held back until the registration has the focus again.
  expect(router.replace).toHaveBeenCalledTimes(1);
  route.isFocused = true;
  show(<Probe />);
  expect(router.replace).toHaveBeenLastCalledWith("/phone");
});

test("the back key goes one step back, and never out of the app", () => {
  const { show } = open();
  pressBack();
  send({ type: "BEGIN" });
  send({ type: "SUBMIT.phoneNumber", ...phone });
  // Pressed while the transition to the code step is still running, so it is ignored. After
  // `settle`, the lock is the only thing left that can stop the key.
  pressBack();
  expect(state()).toBe("otp");
  settle();
  show(<Probe locked />);
  pressBack();
  expect(state()).toBe("otp");
  show(<Probe />);
  pressBack();
  expect(state()).toBe("phone");
});

test("the back key closes the country picker and keeps the phone step", () => {
  const { show } = open();
  send({ type: "BEGIN" });
  // The picker is a route and not a step of the flow, so only the segments tell that it is open.
  route.segments = ["(onboarding)", "country-picker"];
  show(<Probe />);
  pressBack();
  expect(router.back).toHaveBeenCalledTimes(1);
  expect(state()).toBe("phone");
});

test("popping the registration is a step back; leaving it for the app isn't", () => {
  open();
  send({ type: "BEGIN" });
  const preventDefault = vi.fn();
  // A REPLACE passes untouched and the step stays. A POP is prevented and turned into one step
  // back in the flow.
  act(() => route.onRemove({ data: { action: { type: "REPLACE" } }, preventDefault }));
  expect([preventDefault.mock.calls.length, state()]).toEqual([0, "phone"]);
  act(() => route.onRemove({ data: { action: { type: "POP" } }, preventDefault }));
  expect([preventDefault.mock.calls.length, state()]).toEqual([1, "welcome"]);
});

test("a session that ends in mid-registration leaves nothing of its user behind", () => {
  open();
  // The watcher reacts to a change to "unauthed" from another status, so the user has to be signed
  // in first.
  act(() => authRoutingActions.markAuthed(false));
  act(() => screen.getByRole("button").click());
  reachNameStep();
  send({ type: "SUBMIT.name", name: "Ada Bell" });
  // Proves that the name did reach the storage; otherwise the later check for its absence would
  // pass without meaning anything.
  expect(stored.get(ONBOARDING_FLOW_STORAGE_KEY)).toContain("Ada Bell");
  act(() => authRoutingActions.markUnauthed());
  expect(state()).toBe("welcome");
  expect(router.replace).toHaveBeenLastCalledWith("/welcome");
  expect(stored.get(ONBOARDING_FLOW_STORAGE_KEY)).not.toMatch(/Ada|555/);
  // The raw phone number is held by the auth flow, outside the machine, so resetting the machine
  // alone wouldn't clear it.
  expect(screen.getByRole("button").textContent).toBe("none");
});

// The second round runs in the same mounted tree, which shows that the sign-out isn't limited to
// once per mount.
test("an abandoned registration signs out once, and again when abandoned again", () => {
  open();
  for (const times of [1, 2]) {
    send({ type: "BEGIN" });
    send({ type: "RESULT.geoPermissionsBlocked", countryCode: "FR", phoneNumber: "+33155550100" });
    send({ type: "EXIT" });
    send({ type: "BACK" });
    expect(signOut).toHaveBeenCalledTimes(times);
  }
});

test("the end of the registration opens the app", () => {
  // Stored before `open`, so that the flow starts from this progress and `NEXT` can finish it.
  stored.set(
    ONBOARDING_FLOW_STORAGE_KEY,
    JSON.stringify({ version: 1, context: { authEntryCompleted: true, assignedNumber: "+12125550199" } }),
  );
  open();
  send({ type: "BEGIN" });
  expect(useAuthRoutingStore.getState().onboarded).toBe(false);
  send({ type: "NEXT" });
  expect(useAuthRoutingStore.getState()).toMatchObject({ status: "authed", onboarded: true });
  // Finishing must not be taken for abandoning, which would sign the user out.
  expect(signOut).not.toHaveBeenCalled();
});

// The cases lie near the limits. 56 px are enough without speed, while 50 px at a speed of 300
// aren't. At 700 even 20 px count with 48 px of vertical drift, but 50 px of drift fail at 900. A
// swipe to the left never counts, however fast.
test.each([
  [true, { translationX: 56, translationY: 0, velocityX: 0 }],
  [true, { translationX: 20, translationY: -48, velocityX: 700 }],
  [false, { translationX: 50, translationY: 0, velocityX: 300 }],
  [false, { translationX: 60, translationY: 50, velocityX: 900 }],
  [false, { translationX: -60, translationY: 0, velocityX: 900 }],
])("a swipe from the edge goes back: %s for %j", (expected, release) => {
  expect(shouldTriggerOnboardingEdgeBackGesture(release)).toBe(expected);
});
