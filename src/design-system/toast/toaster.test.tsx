// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { Toaster, toast } from "./index";
import { elasticResistance } from "./swipe";

const shown = (title: string) => screen.queryByText(title) !== null;
const pass = (milliseconds: number) => act(() => vi.advanceTimersByTime(milliseconds));
const setAppState = (state: "active" | "background") => act(() => __phone.appState.set(state));

beforeEach(() => {
  vi.useFakeTimers();
  // Without motion a toast leaves the page at once.
  __phone.window.set({ reduceMotion: true });
  render(<Toaster />);
});

afterEach(() => {
  act(() => toast.dismiss());
  cleanup();
  __phone.appState.set("active");
  __phone.window.reset();
  vi.useRealTimers();
});

describe("a toast's time", () => {
  it("runs out after four seconds", () => {
    const onAutoClose = vi.fn();
    act(() => void toast.info("Saved", { onAutoClose }));
    pass(3999);
    expect(shown("Saved")).toBe(true);
    pass(1);
    expect(shown("Saved")).toBe(false);
    expect(onAutoClose).toHaveBeenCalledWith(expect.objectContaining({ title: "Saved" }));
  });

  it("stands still while the app is away, also when the toast changes meanwhile", () => {
    act(() => void toast.info("Saving 1 of 2", { id: "save" }));
    pass(2500);
    setAppState("background");
    pass(10_000);
    act(() => void toast.info("Saving 2 of 2", { id: "save" }));
    pass(10_000);
    setAppState("active");
    pass(1499);
    expect(shown("Saving 2 of 2")).toBe(true);
    pass(1);
    expect(shown("Saving 2 of 2")).toBe(false);
  });

  it("starts with the outcome of what was loading", () => {
    act(() => void toast.loading("Sending", { id: "send" }));
    pass(60_000);
    expect(shown("Sending")).toBe(true);
    act(() => void toast.success("Sent", { id: "send", duration: undefined }));
    pass(3999);
    expect(shown("Sent")).toBe(true);
    pass(1);
    expect(shown("Sent")).toBe(false);
  });
});

it("runs an action and leaves the toast, and closes it with cancel", () => {
  const undo = vi.fn();
  const close = vi.fn();
  act(
    () =>
      void toast("Deleted", {
        action: { label: "Undo", onClick: undo },
        cancel: { label: "Close", onClick: close },
      }),
  );
  fireEvent.click(screen.getByRole("button", { name: "Undo" }));
  expect(undo).toHaveBeenCalledOnce();
  expect(shown("Deleted")).toBe(true);
  fireEvent.click(screen.getByRole("button", { name: "Close" }));
  expect(close).toHaveBeenCalledOnce();
  expect(shown("Deleted")).toBe(false);
});

it("announces an error at once and the rest politely", () => {
  act(() => void toast.error("Call failed"));
  act(() => void toast.success("Saved"));
  const urgency = (title: string) =>
    screen.getByText(title).closest("[role=alert]")?.getAttribute("aria-live");
  expect([urgency("Call failed"), urgency("Saved")]).toEqual(["assertive", "polite"]);
});

it("follows a drag the wrong way for less than 20 px", () => {
  expect(elasticResistance(50)).toBeCloseTo(10);
  expect(elasticResistance(100)).toBeCloseTo(13.33, 1);
  expect(elasticResistance(5000)).toBeLessThan(20);
});
