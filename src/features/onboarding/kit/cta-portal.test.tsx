// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { BackNavigationProvider, useBackNavigationLocked } from "./back-navigation";
import { CtaPortal } from "./cta-portal";
import type { CtaPrimaryProps } from "./cta-store";
import {
  OnboardingTransitionProvider,
  type OnboardingTransitionStore,
  useOnboardingTransitionController,
} from "./transition";

// The delays are checked to the millisecond, which takes a clock that moves only when a test
// advances it.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

/**
 * Probe copies these out of the tree at each render, so that a test can drive the transition and
 * read the back lock from outside.
 */
let transition: OnboardingTransitionStore;
let locked: boolean;
function Probe() {
  transition = useOnboardingTransitionController();
  locked = useBackNavigationLocked();
  return null;
}

/**
 * The primary button comes from its own slot and "Skip" from FooterSlot, so a rerender can take
 * away either one and leave the other registered.
 */
const footer = (step?: CtaPrimaryProps, skip?: () => void) => (
  <OnboardingTransitionProvider>
    <BackNavigationProvider>
      <CtaPortal.Provider>
        <Probe />
        {step ? <CtaPortal.PrimarySlot {...step} /> : null}
        <CtaPortal.FooterSlot secondary={skip && { onPress: skip, children: "Skip" }} />
        <CtaPortal.Host testID="footer" />
      </CtaPortal.Provider>
    </BackNavigationProvider>
  </OnboardingTransitionProvider>
);

const press = () => fireEvent.click(screen.getByTestId("footer.cta.primary"));
/**
 * Wrapped in `act`, so that state set by a timer is rendered before the next line looks at the
 * screen.
 */
const pass = (ms: number) => act(() => void vi.advanceTimersByTime(ms));

// Four presses precede the first count: one during the transition and one in each of three rounds,
// 400 ms apart. Two of them reach an answer and none a signature. After a pause of 500 ms the next
// press is heard in both cases, which makes 3 and 1.
it.each([
  { what: "an answer", signs: false, heard: 2 },
  { what: "a signature", signs: true, heard: 0 },
])(
  "takes no press meant for the step before; of a finger that goes on tapping, $what $heard times",
  ({ signs, heard }) => {
    const onPress = vi.fn();
    render(footer({ onPress, children: "Continue", signs }));
    act(() => transition.beginTransition({ fromScreen: "a", toScreen: "b", kind: "input-to-input" }));
    press();
    act(() => transition.completeTransition());
    for (const _ of [1, 2, 3]) {
      pass(400);
      // The host draws the shield after the buttons, so it is the last child. The mouse events on
      // it stand for a finger that lands there before the button is clicked.
      const shield = screen.getByTestId("footer").lastElementChild ?? document.body;
      fireEvent.mouseDown(shield, { buttons: 1 });
      fireEvent.mouseUp(shield);
      press();
    }
    expect(onPress).toHaveBeenCalledTimes(heard);
    pass(500);
    press();
    expect(onPress).toHaveBeenCalledTimes(heard + 1);
  },
);

it("takes no press before a late footer is there", () => {
  const onPress = vi.fn();
  render(footer({ onPress, children: "Continue", enterDelayMs: 290 }));
  // The footer is there after 290 ms of delay and 160 ms of fading, 450 ms in all. At 449 ms a
  // press is still ignored; one millisecond later it counts.
  pass(449);
  press();
  expect(onPress).not.toHaveBeenCalled();
  pass(1);
  press();
  expect(onPress).toHaveBeenCalledOnce();
});

it("lets the last buttons fade out, but takes a single one away at once", () => {
  const onPress = vi.fn();
  const { rerender } = render(footer({ onPress, children: "Continue" }, onPress));
  // The primary button is still registered, so nothing is retained and "Skip" is gone in the same
  // render.
  rerender(footer({ onPress, children: "Continue" }));
  expect(screen.queryByText("Skip")).toBeNull();
  rerender(footer());
  // With both slots empty, the buttons stay mounted for 140 ms. At 139 ms "Continue" can still be
  // found but no longer takes a press.
  pass(139);
  expect(screen.queryByText("Continue")).not.toBeNull();
  press();
  expect(onPress).not.toHaveBeenCalled();
  pass(1);
  expect(screen.queryByText("Continue")).toBeNull();
});

it("holds a busy step: no second press, no way back", () => {
  const onPress = vi.fn();
  const { rerender } = render(footer({ onPress, children: "Continue", loading: true }));
  press();
  expect(onPress).not.toHaveBeenCalled();
  expect(locked).toBe(true);
  // Without `loading`, the slot's lock effect cleans up and the count of locks returns to zero.
  rerender(footer({ onPress, children: "Continue" }));
  expect(locked).toBe(false);
});
