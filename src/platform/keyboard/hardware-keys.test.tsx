// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import { SegmentedPicker } from "#/src/design-system/segmented-picker";
import { Switch } from "#/src/design-system/switch";
import "./hardware-keys.web";

afterEach(cleanup);

it("flips a switch with the space key", () => {
  const onValueChange = vi.fn();
  render(<Switch value={false} onValueChange={onValueChange} />);
  fireEvent.keyDown(screen.getByRole("switch"), { key: " " });
  expect(onValueChange).toHaveBeenCalledExactlyOnceWith(true);
});

it("walks through a choice with the arrow keys, round its ends", () => {
  const options = ["small", "medium", "large"].map((value) => ({ value, label: value }));
  render(<SegmentedPicker options={options} value="small" onValueChange={() => {}} />);
  screen.getByRole("radio", { name: "small" }).focus();
  for (const [key, reached] of Object.entries({ ArrowRight: "medium", ArrowDown: "large" })) {
    fireEvent.keyDown(document.activeElement ?? document.body, { key });
    expect(document.activeElement?.textContent).toBe(reached);
  }
  fireEvent.keyDown(document.activeElement ?? document.body, { key: "ArrowRight" });
  expect(document.activeElement?.textContent).toBe("small");
});
