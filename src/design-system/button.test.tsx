// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { use } from "react";
import { afterEach, describe, expect, it, vi } from "vitest";
import { Button } from "./button";
import { IconButton } from "./icon-button";
import { TextClassContext } from "./text";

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
  const selected = screen.getAllByRole("button").map((button) => button.getAttribute("aria-selected"));
  expect(selected).toEqual([null, "false", "true"]);
});
