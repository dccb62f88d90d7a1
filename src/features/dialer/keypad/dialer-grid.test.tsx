// @vitest-environment jsdom
import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { playSelectionHaptic } from "#/src/design-system/haptics";
import { DialerDimensionsProvider } from "../dialer-dimensions";
import { DialerGrid, type DialerGridProps } from "./dialer-grid";

vi.mock("#/src/design-system/haptics", () => ({ playSelectionHaptic: vi.fn() }));

const handlers = { onPressKey: vi.fn(() => true), onPressCall: vi.fn(), onPressDelete: vi.fn() };

function show(props?: Partial<DialerGridProps>) {
  render(
    <I18nProvider i18n={i18n}>
      <DialerDimensionsProvider>
        <DialerGrid {...handlers} canDelete {...props} />
      </DialerDimensionsProvider>
    </I18nProvider>,
  );
}

function hold(name: string, ms: number) {
  const key = screen.getByLabelText(name);
  fireEvent.mouseDown(key, { button: 0, buttons: 1 });
  act(() => vi.advanceTimersByTime(ms));
  fireEvent.mouseUp(key, { button: 0 });
  fireEvent.click(key);
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

it("enters what a key shows, and a plus when the zero is held", () => {
  show();
  hold("5", 50);
  hold("0", 50);
  hold("0", 700);
  expect(handlers.onPressKey.mock.calls).toEqual([["5"], ["0"], ["+"]]);
  expect(playSelectionHaptic).toHaveBeenCalledTimes(3);
});

it("stays still for a refused key", () => {
  show({ onPressKey: () => false });
  hold("5", 50);
  expect(playSelectionHaptic).not.toHaveBeenCalled();
});

it("deletes once for a tap, and again and again while held", () => {
  show();
  hold("Delete", 100);
  expect(handlers.onPressDelete).toHaveBeenCalledTimes(1);
  hold("Delete", 1000);
  expect(handlers.onPressDelete).toHaveBeenCalledTimes(1 + 10);
  act(() => vi.advanceTimersByTime(1000));
  expect(handlers.onPressDelete).toHaveBeenCalledTimes(1 + 10);
});
