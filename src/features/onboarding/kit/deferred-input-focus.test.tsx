// @vitest-environment jsdom
import { act, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { change } from "#/src/platform/app-state/index.web";
import { useOnboardingDeferredInputFocus } from "./deferred-input-focus";
import { OnboardingTransitionProvider, useOnboardingTransitionController } from "./transition";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * A little more than one animation frame, which takes about 16 ms.
 */
const FRAME = 20;

/**
 * Renders the hook and the controller under one provider, so that the transition begun here
 * reaches the hook. The field claims to be focused until a test says otherwise.
 */
function arrive(preservesKeyboard: boolean) {
  const field = { focus: vi.fn(), isFocused: vi.fn(() => true) };
  const ref = { current: field };
  const view = renderHook(
    () => {
      useOnboardingDeferredInputFocus(ref);
      return useOnboardingTransitionController();
    },
    { wrapper: OnboardingTransitionProvider },
  );
  act(() =>
    view.result.current.beginTransition({
      fromScreen: "a",
      toScreen: "b",
      kind: "input-to-input",
      preservesKeyboard,
    }),
  );
  return { field, unmount: view.unmount };
}

it("takes over a keyboard left open, and takes it back after the app was away", () => {
  const { field } = arrive(true);
  // The timer fires at 290 ms, and the focus follows one frame later. Hence nothing at 289 ms, and
  // one call after 1 ms and a frame more.
  vi.advanceTimersByTime(289);
  expect(field.focus).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1 + FRAME);
  expect(field.focus).toHaveBeenCalledTimes(1);

  const comeBack = () => {
    change("background");
    change("active");
    vi.advanceTimersByTime(FRAME);
  };
  // The field still reports focus, so coming back doesn't focus it a second time. Only after it
  // has lost the focus does the count rise to 2.
  comeBack();
  expect(field.focus).toHaveBeenCalledTimes(1);
  field.isFocused.mockReturnValue(false);
  comeBack();
  expect(field.focus).toHaveBeenCalledTimes(2);
});

it("opens no keyboard that was closed, and focuses nothing on a step that was left", () => {
  // Relies on `hasHardwareKeyboard()` being false in the test, since a hardware keyboard would
  // focus the field in this case too.
  const closed = arrive(false);
  const left = arrive(true);
  // Unmounting clears the timer before its 290 ms are over.
  left.unmount();
  vi.advanceTimersByTime(1000);
  expect(closed.field.focus).not.toHaveBeenCalled();
  expect(left.field.focus).not.toHaveBeenCalled();
});
