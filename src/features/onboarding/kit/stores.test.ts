/*
 * Pins down when the transition store notifies its listener and when the button store raises its
 * version. Both tests repeat a call with equal content and expect no change from it.
 */
import { expect, it, vi } from "vitest";
import { createCtaPortalStore } from "./cta-store";
import { createOnboardingTransitionStore } from "./transition";

it("tells of a transition only what is new, and keeps its story after the end", () => {
  const store = createOnboardingTransitionStore();
  const listener = vi.fn();
  store.subscribe(listener);
  store.completeTransition();
  const transition = { fromScreen: "name", toScreen: "email", kind: "input-to-input" } as const;
  store.beginTransition(transition);
  store.beginTransition(transition);
  // Same screens and kind, but the keyboard flag differs, so this counts as a change: version 2,
  // and completing makes it 3.
  store.beginTransition({ ...transition, preservesKeyboard: true });
  store.completeTransition();
  expect(listener).toHaveBeenCalledTimes(3);
  expect(store.getSnapshot()).toEqual({
    ...transition,
    version: 3,
    phase: "idle",
    preservesKeyboard: true,
  });
});

it("shows the buttons registered last, whichever step leaves first", () => {
  const store = createCtaPortalStore();
  const onPress = () => {};
  store.registerPrimary("name", { onPress, children: "Continue" });
  // A new object with equal fields, so the version stays at 1.
  store.registerPrimary("name", { onPress, children: "Continue" });
  expect(store.getSnapshot().version).toBe(1);
  store.registerPrimary("name", { onPress, children: "Continue", loading: true });
  store.registerPrimary("email", { onPress, children: "Next" });
  // The email step has taken over the primary button, so this leaves both the button and version 3
  // as they are.
  store.unregisterPrimary("name");
  expect(store.getSnapshot()).toMatchObject({ version: 3, primary: { id: "email" } });
  store.unregisterPrimary("email");
  expect(store.getSnapshot().primary).toBeNull();
});
