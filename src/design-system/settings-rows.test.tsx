// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, describe, expect, it, vi } from "vitest";

vi.mock("expo-router", () => ({ Link: ({ children }: { children: React.ReactNode }) => children }));

import { SettingsRow } from "./settings-rows";

afterEach(cleanup);

const row = () => screen.getByTestId("row");

describe("a settings row", () => {
  it("without a handler is plain, whatever stands in it", () => {
    render(<SettingsRow.Root testID="row" />);
    expect(row().getAttribute("role")).toBeNull();
    expect(row().tabIndex).toBe(-1);
  });

  it("with a handler is a button, and none while disabled", () => {
    const onPress = vi.fn();
    const { rerender } = render(<SettingsRow.Root testID="row" onPress={onPress} />);
    fireEvent.click(screen.getByRole("button"));
    rerender(<SettingsRow.Root testID="row" onPress={onPress} disabled />);
    fireEvent.click(row());
    expect(onPress).toHaveBeenCalledOnce();
    expect(row().getAttribute("aria-disabled")).toBe("true");
  });

  it("with a selection is a radio, and shows its mark last while selected", () => {
    const { rerender } = render(
      <SettingsRow.Root testID="row" selected={false}>
        <SettingsRow.Title>Dark</SettingsRow.Title>
      </SettingsRow.Root>,
    );
    expect(screen.getByRole("radio", { checked: false }).childElementCount).toBe(1);
    rerender(
      <SettingsRow.Root testID="row" selected>
        <SettingsRow.Title>Dark</SettingsRow.Title>
      </SettingsRow.Root>,
    );
    const radio = screen.getByRole("radio", { checked: true });
    expect(radio.childElementCount).toBe(2);
    expect(radio.firstElementChild?.textContent).toBe("Dark");
  });
});
