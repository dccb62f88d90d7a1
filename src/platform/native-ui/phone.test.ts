// @vitest-environment jsdom
import type { TextInput } from "react-native";
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import {
  addTextInputCursorDragListener,
  addTextInputLongPressEndListener,
  addTextInputLongPressStartListener,
  addTextInputTapListener,
  getViewTag,
  installTextInputLongPressHandler,
  showTextActionMenu,
} from ".";

function createInput() {
  const element = document.createElement("input");
  document.body.append(element);
  // In a page an input's ref holds its element.
  const viewTag = getViewTag({ current: element as unknown as TextInput }) as number;
  installTextInputLongPressHandler(viewTag);
  return { element, viewTag };
}

const press = (element: Element, type: string) => element.dispatchEvent(new Event(type, { bubbles: true }));

beforeEach(() => {
  vi.useFakeTimers();
  document.body.replaceChildren();
});
afterEach(() => vi.useRealTimers());

describe("presses on text inputs", () => {
  it("reach every listener with the tag of the input, until it is removed", () => {
    const [first, second] = [createInput(), createInput()];
    const heard: number[] = [];
    const subscription = addTextInputTapListener(({ viewTag }) => heard.push(viewTag));
    press(first.element, "pointerdown");
    press(first.element, "pointerup");
    press(second.element, "pointerdown");
    press(second.element, "pointerup");
    subscription.remove();
    press(first.element, "pointerdown");
    press(first.element, "pointerup");
    expect(heard).toEqual([first.viewTag, second.viewTag]);
  });

  it("turn into a long press with its caret drags, and are no taps then", () => {
    const { element } = createInput();
    const heard: string[] = [];
    const subscriptions = [
      addTextInputTapListener(() => heard.push("tap")),
      addTextInputLongPressStartListener(() => heard.push("start")),
      addTextInputCursorDragListener(() => heard.push("drag")),
      addTextInputLongPressEndListener(() => heard.push("end")),
    ];
    press(element, "pointerdown");
    press(element, "pointermove");
    vi.advanceTimersByTime(500);
    press(element, "pointermove");
    press(element, "pointerup");
    expect(heard).toEqual(["start", "drag", "end"]);
    for (const subscription of subscriptions) subscription.remove();
  });
});

describe("text action menu", () => {
  const anchor = { x: 100, y: 200, width: 100, height: 40 };
  const items = () => [...document.querySelectorAll<HTMLElement>('[role="menuitem"]')];

  it("offers what it is told to and answers the choice", async () => {
    const choice = showTextActionMenu(anchor, false, true);
    expect(items().map((item) => item.textContent)).toEqual(["Paste"]);
    items()[0]?.click();
    expect(await choice).toEqual({ action: "paste" });
    expect(items()).toEqual([]);
  });

  it("answers nothing when dismissed", async () => {
    const choice = showTextActionMenu(anchor, true, true);
    press(document.body, "pointerdown");
    expect(await choice).toBeNull();
  });
});
