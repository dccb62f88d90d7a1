// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, describe, expect, it, vi } from "vitest";
import { Input, type InputProps } from "./input";
import { colors } from "./tokens/colors";

afterEach(cleanup);

const field = () => screen.getByRole("textbox");
const borderColor = () => getComputedStyle(screen.getByTestId("box")).borderTopColor;

const draw = (props: InputProps = {}, text = {}) =>
  render(
    <Input testID="box" {...props}>
      <Input.Text value="Maya" {...text} />
    </Input>,
  );

const rgb = (name: keyof typeof colors) => {
  const [red, green, blue] = (colors[name][0].match(/[0-9a-f]{2}/gi) ?? []).map((hex) =>
    Number.parseInt(hex, 16),
  );
  return `rgb(${red}, ${green}, ${blue})`;
};

describe("the border", () => {
  it("follows the focus, and the caller hears of it too", () => {
    const onFocus = vi.fn();
    draw({ borderTone: "neutral" }, { onFocus });
    expect(borderColor()).toBe(rgb("border-neutral-weak"));
    fireEvent.focus(field());
    expect(borderColor()).toBe(rgb("border-brand-strong"));
    expect(onFocus).toHaveBeenCalledOnce();
    fireEvent.blur(field());
    expect(borderColor()).toBe(rgb("border-neutral-weak"));
  });

  it("shows an error before the focus, and a given state before both", () => {
    const { rerender } = draw({ error: "Too short" });
    fireEvent.focus(field());
    expect(borderColor()).toBe(rgb("border-danger-strong-enabled"));
    expect(screen.getByRole("alert").textContent).toBe("Too short");
    rerender(
      <Input testID="box" error="Too short" state="focused">
        <Input.Text value="Maya" />
      </Input>,
    );
    expect(borderColor()).toBe(rgb("border-brand-strong"));
    expect(screen.getByRole("alert").textContent).toBe("Too short");
  });
});

describe("the clear button", () => {
  it.each([
    { shown: true, props: {}, text: { clearable: true } },
    { shown: true, props: {}, text: { clearable: true, readOnly: true } },
    { shown: false, props: {}, text: {} },
    { shown: false, props: {}, text: { clearable: true, value: "" } },
    { shown: false, props: { disabled: true }, text: { clearable: true } },
  ])("is shown: $shown, with $props and $text", ({ shown, props, text }) => {
    draw(props, text);
    expect(screen.queryAllByRole("button", { name: "Clear" })).toHaveLength(shown ? 1 : 0);
  });

  it("reports an empty text", () => {
    const onChangeText = vi.fn();
    draw({}, { clearable: true, onChangeText });
    fireEvent.click(screen.getByRole("button"));
    expect(onChangeText.mock.calls).toEqual([[""]]);
  });
});

it("sizes the text by the phone's font scale up to the given limits", () => {
  globalThis.__phone.window.set({ fontScale: 3 });
  draw({}, { maxFontSize: 27, maxLineHeight: 30 });
  const { fontSize, lineHeight } = field().style;
  expect({ fontSize, lineHeight }).toEqual({ fontSize: "27px", lineHeight: "30px" });
  globalThis.__phone.window.reset();
});
