import { expect, it, vi } from "vitest";
import { createBackNavigationStore } from "./back-navigation";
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

it("goes back by the latest override, which only its owner releases", () => {
  const store = createBackNavigationStore();
  const [first, second] = [vi.fn(), vi.fn()];
  store.registerOverride("a", first);
  store.registerOverride("b", second);
  store.releaseOverride("a");
  expect(store.getSnapshot().override?.handler).toBe(second);
  store.releaseOverride("b");
  expect(store.getSnapshot().override).toBeNull();
});

it("stays locked until the last lock is gone", () => {
  const store = createBackNavigationStore();
  const listener = vi.fn();
  store.subscribe(listener);
  store.registerLock("a");
  store.registerLock("b");
  store.releaseLock("a");
  expect(store.getSnapshot().locked).toBe(true);
  store.releaseLock("b");
  store.releaseLock("b");
  expect(store.getSnapshot().locked).toBe(false);
  expect(listener).toHaveBeenCalledTimes(2);
});

it("shows the buttons registered last, whichever step leaves first", () => {
  const store = createCtaPortalStore();
  const onPress = () => {};
  store.registerPrimary("name", { onPress, children: "Continue" });
  store.registerPrimary("name", { onPress, children: "Continue" });
  expect(store.getSnapshot().version).toBe(1);
  store.registerPrimary("name", { onPress, children: "Continue", loading: true });
  store.registerPrimary("email", { onPress, children: "Next" });
  store.unregisterPrimary("name");
  expect(store.getSnapshot()).toMatchObject({ version: 3, primary: { id: "email" } });
  store.unregisterPrimary("email");
  expect(store.getSnapshot().primary).toBeNull();
});
