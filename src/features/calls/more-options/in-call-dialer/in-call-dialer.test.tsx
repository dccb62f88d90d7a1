// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { InCallDialer } from "./in-call-dialer";

const onPressCall = vi.fn();

const dialer = (layoutMode: "compact" | "expanded" = "compact") => (
  <InCallDialer.Provider layoutMode={layoutMode} onPressCall={onPressCall}>
    <InCallDialer.NumberDisplay />
    <InCallDialer.Keypad />
  </InCallDialer.Provider>
);

function hold(name: string, ms = 50) {
  const key = screen.getByRole("button", { name });
  fireEvent.mouseDown(key, { button: 0, buttons: 1 });
  act(() => vi.advanceTimersByTime(ms));
  fireEvent.mouseUp(key, { button: 0 });
  fireEvent.click(key);
}

const field = () => screen.getByLabelText<HTMLInputElement>("Phone number");

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

it("takes a number of any length and hands it over as it was dialled", () => {
  const { rerender } = render(dialer());
  expect(screen.getByRole("button", { name: "Call" }).ariaDisabled).toBe("true");
  hold("0", 700);
  for (const key of "12125550164") hold(key);
  rerender(dialer("expanded"));
  expect(field().value).toBe("+1 (212) 555-0164");
  hold("Call");
  expect(onPressCall).toHaveBeenCalledExactlyOnceWith("+12125550164");
  for (const key of "98765432") hold(key);
  expect(field().value.replace(/\D/g, "")).toBe("1212555016498765432");
  hold("Pound");
  expect(field().value).toBe("+1212555016498765432#");
});

it("deletes one digit for a tap, and one after the other while held", () => {
  render(dialer());
  fireEvent.change(field(), { target: { value: "call (212) 555-0164" } });
  expect(field().value).toBe("(212) 555-0164");
  hold("Delete", 300);
  expect(field().value).toBe("(212) 555-016");
  hold("Delete", 400 + 3 * 80);
  expect(field().value).toBe("(212) 55");
  // "Delete" disappears with the last digit, and must then stop repeating.
  const key = screen.getByRole("button", { name: "Delete" });
  fireEvent.mouseDown(key, { button: 0, buttons: 1 });
  act(() => vi.advanceTimersByTime(2000));
  expect(field().value).toBe("");
  expect(screen.queryByRole("button", { name: "Delete" })).toBeNull();
  hold("5");
  act(() => vi.advanceTimersByTime(2000));
  expect(field().value).toBe("5");
});
