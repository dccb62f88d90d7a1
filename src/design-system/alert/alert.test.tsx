// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { Alert, MavuAlertProvider } from "./index";
import { getCappedAlertComposeTextStyle } from "./text-styles";

/**
 * The backdrop of the many-button alert is a button without text, hence "(outside)". The smaller
 * dialog's backdrop has no button role and doesn't appear here.
 */
const labels = () => screen.getAllByRole("button").map((button) => button.textContent || "(outside)");
const press = (name: string) => fireEvent.click(screen.getByText(name));
/**
 * act flushes the host's state change, so the alert is on the page when ask returns.
 */
const ask = (...parameters: Parameters<typeof Alert.alert>) => act(() => Alert.alert(...parameters));

describe("with a host", () => {
  beforeEach(() => void render(<MavuAlertProvider />));
  afterEach(cleanup);

  it("is answered with OK where no buttons are given", () => {
    ask("Saved", "");
    expect(labels()).toEqual(["OK"]);
    press("OK");
    expect(screen.queryByText("Saved")).toBeNull();
  });

  it("shows the first of two confirming buttons, and an OK beside a lone cancel", () => {
    // Neither button is a cancel, and the dialog has room for one confirming button only, so
    // "Maybe" is not drawn.
    ask("Question", undefined, [{ text: "Yes" }, { text: "Maybe" }]);
    expect(labels()).toEqual(["Yes"]);
    const onPress = vi.fn();
    // The dialog adds the OK itself, without a handler; pressing it must not count as cancel.
    ask("Question", undefined, [{ text: "Cancel", style: "cancel", onPress }]);
    expect(labels()).toEqual(["Cancel", "OK"]);
    press("OK");
    expect(onPress).not.toHaveBeenCalled();
  });

  it("lists more than two buttons, cancel last, and closes before it answers", () => {
    const answers: string[] = [];
    const button = (text: string, style?: "cancel") => ({
      text,
      style,
      onPress: () => answers.push(text),
    });
    // Three buttons are enough for the list. Cancel is passed first to show that it is moved
    // behind the others.
    ask("Which number?", undefined, [button("Cancel", "cancel"), button("Mobile"), button("Work")]);
    expect(labels()).toEqual(["Mobile", "Work", "Cancel", "(outside)"]);
    press("Work");
    expect(answers).toEqual(["Work"]);
    expect(screen.queryByText("Which number?")).toBeNull();
  });

  it("counts going back as cancel", () => {
    const onPress = vi.fn();
    ask("Discard?", undefined, [{ text: "Discard" }, { text: "Keep", style: "cancel", onPress }]);
    // The window listens only after its fade-in, which jsdom doesn't run.
    for (let view: Element | null = screen.getByRole("alertdialog"); view; view = view.parentElement) {
      // Fired on the dialog and on each of its ancestors, so the element that waits for the end of
      // the animation gets the event wherever it sits.
      fireEvent.animationEnd(view);
    }
    fireEvent.keyUp(document, { key: "Escape" });
    expect(onPress).toHaveBeenCalledOnce();
    expect(screen.queryByText("Discard?")).toBeNull();
  });

  it("takes no touch before it can have been seen, whatever its buttons", () => {
    // Fake timers must be in place before the alert mounts, or its delay would run on the real
    // clock.
    vi.useFakeTimers();
    const takesTouches = () => screen.queryByTestId("stray-presses") === null;
    // With the cancel button added these make two and four buttons, so both the dialog and the
    // list are covered.
    for (const buttons of [["Block"], ["Mobile", "Work", "Home"]]) {
      ask("Sure?", undefined, [...buttons.map((text) => ({ text })), { text: "Cancel", style: "cancel" }]);
      expect(takesTouches()).toBe(false);
      act(() => vi.advanceTimersByTime(500));
      expect(takesTouches()).toBe(true);
    }
    vi.useRealTimers();
  });

  it("replaces the alert shown without answering it", () => {
    const onPress = vi.fn();
    ask("First", undefined, [{ text: "OK", onPress }]);
    // This alert brings no buttons, so the OK pressed below is its own default and not the first
    // alert's.
    ask("Second");
    expect(screen.queryByText("First")).toBeNull();
    press("OK");
    expect(onPress).not.toHaveBeenCalled();
  });
});

it("falls back to the system's own alert without a host", () => {
  const confirm = vi.spyOn(window, "confirm").mockReturnValue(true);
  const onPress = vi.fn();
  // No host is mounted here: cleanup unmounted those of the tests above, which also took back
  // their registration.
  Alert.alert("Leave?", "Changes are lost.", [
    { text: "Stay", style: "cancel" },
    { text: "Leave", onPress },
  ]);
  // Title and message reach the browser's confirm as one text with a blank line between them, and
  // its true answer calls the button that isn't cancel.
  expect(confirm).toHaveBeenCalledWith("Leave?\n\nChanges are lost.");
  expect(onPress).toHaveBeenCalledOnce();
});

it.each([
  { part: "title", fontScale: 2, onScreen: 32 },
  { part: "message", fontScale: 2, onScreen: 28 },
  { part: "button", fontScale: 2, onScreen: 24 },
  { part: "title", fontScale: 1.2, onScreen: 28.8 },
  { part: "message", fontScale: 0.85, onScreen: 11.9 },
] as const)(
  "draws the $part $onScreen px high at a font scale of $fontScale",
  ({ part, fontScale, onScreen }) => {
    // The system multiplies the returned size by the font scale when it draws. A title at scale 2
    // must therefore come back as 16 to be 32 high, while at 1.2 it comes back as 24 to be 28.8
    // high.
    expect(getCappedAlertComposeTextStyle(part, fontScale).fontSize * fontScale).toBeCloseTo(onScreen);
  },
);
