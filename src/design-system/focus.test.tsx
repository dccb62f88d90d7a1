// @vitest-environment jsdom
import { cleanup, renderHook } from "@testing-library/react";
import type { TextInput } from "react-native";
import { afterEach, beforeEach, expect, it, vi } from "vitest";

// `focus.ts` imports the router for its other hook; the one tested here does not call it, so an
// empty function is enough.
vi.mock("expo-router", () => ({ useFocusEffect: vi.fn() }));

import { useDeferredInputFocus } from "./focus";

const focus = vi.fn();
const input = { current: { focus } as unknown as TextInput };

// The fake clock has to be in place before a hook is rendered, or its timers would run on the real
// one. `focus` is shared by the tests, so its count starts anew.
beforeEach(() => {
  vi.useFakeTimers();
  focus.mockClear();
});
// Unmounting comes first, so that the hook clears its timers on the same clock that made them.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

it("focuses the field when idle and three times more", () => {
  renderHook(() => useDeferredInputFocus(input));
  vi.advanceTimersByTime(1000);
  expect(focus).toHaveBeenCalledTimes(4);
});

it("stops when the screen goes", () => {
  const { unmount } = renderHook(() => useDeferredInputFocus(input));
  // At 200 ms the attempts due at 320 and 520 ms are still waiting; unmounting must cancel them.
  vi.advanceTimersByTime(200);
  unmount();
  const attempts = focus.mock.calls.length;
  vi.advanceTimersByTime(1000);
  expect(focus).toHaveBeenCalledTimes(attempts);
});

it("begins once it is enabled, and never where it is meant for another platform", () => {
  const { rerender } = renderHook((options) => useDeferredInputFocus(input, options), {
    initialProps: { enabled: false, iosOnly: false },
  });
  vi.advanceTimersByTime(1000);
  // The tests do not run as iOS, so `iosOnly` alone now holds the focus back.
  rerender({ enabled: true, iosOnly: true });
  vi.advanceTimersByTime(1000);
  expect(focus).not.toHaveBeenCalled();
  rerender({ enabled: true, iosOnly: false });
  vi.advanceTimersByTime(1000);
  expect(focus).toHaveBeenCalledTimes(4);
});
