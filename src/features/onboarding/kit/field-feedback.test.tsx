// @vitest-environment jsdom
import { cleanup, render, renderHook, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { playAndroidHaptic } from "#/src/design-system/haptics";
import { systemInfo } from "#/src/platform/device-info/system";
import { OnboardingFieldFeedback, type OnboardingFieldFeedbackProps } from "./field-feedback";
import { playOnboardingError, playOnboardingSuccess, useOnboardingInputHaptic } from "./haptics";

// Only the lowest layer is replaced, so the kit's own haptics run and the tests see which effect
// they select.
vi.mock("#/src/design-system/haptics", () => ({ playAndroidHaptic: vi.fn() }));

const played = () => vi.mocked(playAndroidHaptic).mock.calls.map(([kind]) => kind);
// `void` matters: mockClear returns the mock, and Vitest would call a function returned from
// beforeEach as a cleanup.
beforeEach(() => void vi.mocked(playAndroidHaptic).mockClear());
afterEach(cleanup);

it("plays for each new error, and again when told to", () => {
  const view = render(<OnboardingFieldFeedback error="Wrong" />);
  // Returns how many effects one rerender plays, so that each expectation is independent of the
  // earlier ones.
  const show = (props: OnboardingFieldFeedbackProps) => {
    const before = played().length;
    view.rerender(<OnboardingFieldFeedback {...props} />);
    return played().length - before;
  };
  // An error that is there at mounting counts as played.
  expect(played()).toEqual([]);
  expect(show({ error: "Wrong" })).toBe(0);
  expect(show({ error: "Wrong", replayKey: 1 })).toBe(1);
  expect(show({ error: null, replayKey: 1 })).toBe(0);
  // The null in between makes the same error new, even with an unchanged replay key.
  expect(show({ error: "Wrong", replayKey: 1 })).toBe(1);
  // The new text is shown, but the null `feedbackError` keeps it quiet.
  expect(show({ error: "Other", feedbackError: null })).toBe(0);
  expect(screen.getByRole("alert").textContent).toContain("Other");
});

it("announces the message alone where the error offers a way out", () => {
  const onPress = vi.fn();
  render(<OnboardingFieldFeedback error="Wrong" errorAction={{ label: "Help", onPress }} />);
  expect(screen.getByRole("alert").textContent).toBe("Wrong");
  screen.getByRole("button", { name: "Help" }).click();
  expect(onPress).toHaveBeenCalledOnce();
});

it("plays outcomes as the system knows them", () => {
  // 29 is the last level that gets the substitutes for REJECT and CONFIRM.
  const level = vi.spyOn(systemInfo, "getApiLevel").mockReturnValue(29);
  playOnboardingError();
  playOnboardingSuccess();
  level.mockReturnValue(30);
  playOnboardingError();
  playOnboardingSuccess();
  expect(played()).toEqual(["LONG_PRESS", "CONTEXT_CLICK", "REJECT", "CONFIRM"]);
});

it("taps for typed digits at most every 100 ms", () => {
  // Replaces Date.now as well, which the hook reads.
  vi.useFakeTimers();
  const { result } = renderHook(useOnboardingInputHaptic);
  result.current();
  vi.advanceTimersByTime(99);
  result.current();
  expect(played()).toHaveLength(1);
  // Now it's 100 ms after the first tap: the dropped call at 99 didn't restart the interval.
  vi.advanceTimersByTime(1);
  result.current();
  expect(played()).toHaveLength(2);
  vi.useRealTimers();
});
