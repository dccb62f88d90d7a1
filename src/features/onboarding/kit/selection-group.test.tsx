// @vitest-environment jsdom
import { act, fireEvent, render, renderHook, screen } from "@testing-library/react";
import type { LayoutChangeEvent } from "react-native";
import { expect, it, vi } from "vitest";
import { OnboardingSelectionGroup } from "./selection-group";
import { useUniformCardHeight } from "./uniform-card-height";

const options = [
  { value: "speaking", label: "I speak" },
  { value: "typing", label: "I type", description: "A voice speaks for you" },
] as const;

it("takes no other choice while one is being handled", async () => {
  // Becomes the resolve function of the promise once onSelect runs, so that the test decides how
  // long the choice takes.
  let finish = () => {};
  const onSelect = vi.fn(() => new Promise<void>((resolve) => (finish = resolve)));
  const onPressStart = vi.fn();
  render(<OnboardingSelectionGroup {...{ options, onPressStart, onSelect }} testIDPrefix="step" />);
  const [speaking, typing] = options.map(({ value }) => screen.getByTestId(`step.option.${value}`));
  fireEvent.click(typing as HTMLElement);
  fireEvent.click(speaking as HTMLElement);
  expect(onPressStart.mock.calls).toEqual([["typing"]]);
  expect(onSelect.mock.calls).toEqual([["typing"]]);
  // The chosen card itself must not count as disabled while its choice is being handled.
  expect(typing?.getAttribute("aria-disabled")).not.toBe("true");
  // The async act lets the group clear its pending choice and render again, or the next click
  // would still meet a disabled card.
  await act(async () => finish());
  fireEvent.click(speaking as HTMLElement);
  expect(onSelect).toHaveBeenLastCalledWith("speaking");
});

it("makes all cards as high as the highest, once each has been measured", () => {
  const { result, rerender } = renderHook(({ count }) => useUniformCardHeight(count, 120), {
    initialProps: { count: 3 },
  });
  const measure = (index: number, height: number) =>
    act(() => result.current.measure(index)({ nativeEvent: { layout: { height } } } as LayoutChangeEvent));
  measure(0, 120);
  measure(2, 131.6);
  expect(result.current.ready).toBe(false);
  // The last missing card. The highest, 146.2, gives a whole height of 146.
  measure(1, 146.2);
  expect(result.current.uniformHeight).toBe(146);
  // The fourth card has not been measured yet, so the cards have to wait again.
  rerender({ count: 4 });
  expect(result.current.ready).toBe(false);
  // Only the first card counts now, so the height of a removed one must not linger: 120, not 146.
  rerender({ count: 1 });
  expect(result.current.uniformHeight).toBe(120);
  rerender({ count: 0 });
  expect(result.current.ready).toBe(false);
});
