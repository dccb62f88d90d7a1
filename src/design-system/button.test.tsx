// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { use } from "react";
import { afterEach, describe, expect, it, vi } from "vitest";
import { Button } from "./button";
import { LOOKS } from "./button-frame";
import { IconButton } from "./icon-button";
import { TextClassContext } from "./text";
import { colors } from "./tokens/colors";
import type { ColorName } from "./tokens/types";

afterEach(cleanup);

const Label = () => <span>{use(TextClassContext)}</span>;

describe.each([
  ["Button", Button],
  ["IconButton", IconButton],
])("%s", (_name, Control) => {
  it("hands its colour to its content and reports presses", () => {
    const onPress = vi.fn();
    render(
      <Control onPress={onPress}>
        <Label />
      </Control>,
    );
    fireEvent.click(screen.getByText("text-onbrand-stronger"));
    expect(onPress).toHaveBeenCalledOnce();
  });

  it.each([{ loading: true }, { disabled: true }])("takes no press while %o", (state) => {
    const onPress = vi.fn();
    render(
      <Control onPress={onPress} {...state}>
        <Label />
      </Control>,
    );
    const button = screen.getByRole("button");
    fireEvent.click(button);
    expect(onPress).not.toHaveBeenCalled();
    expect(button.getAttribute("aria-busy")).toBe(String("loading" in state));
    expect(screen.queryByRole("progressbar") !== null).toBe("loading" in state);
    expect(screen.queryByText("text-onbrand-stronger") !== null).toBe("disabled" in state);
  });
});

it("states a selection only where the icon button is a toggle", () => {
  render(
    <>
      <IconButton aria-label="plain" />
      <IconButton aria-label="off" selected={false} />
      <IconButton aria-label="on" selected />
    </>,
  );
  const selected = screen.getAllByRole("button").map((button) => button.getAttribute("aria-pressed"));
  expect(selected).toEqual([null, "false", "true"]);
});

/** Relative luminance as WCAG counts it. */
function luminance(hex: string): number {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((at) => {
    const value = Number.parseInt(hex.slice(at, at + 2), 16) / 255;
    return value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

function contrast(...pair: [string, string]): number {
  const [darker = 0, lighter = 0] = pair.map(luminance).sort((a, b) => a - b);
  return (lighter + 0.05) / (darker + 0.05);
}

it.each(["primary", "secondary", "neutral", "red", "green"] as const)(
  "keeps the label of a %s button readable in both schemes",
  (variant) => {
    const { box, content } = LOOKS[variant];
    const background = colors[`background-${/\bbg-(\S+)/.exec(box)?.[1]}` as ColorName];
    const label = colors[content as ColorName];
    expect(contrast(background[0], label[0])).toBeGreaterThan(3);
    expect(contrast(background[1], label[1])).toBeGreaterThan(3);
  },
);
