// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import { CloseButton } from "./close-button";
import { HeaderBackButton } from "./header";

const back = vi.hoisted(() => vi.fn());
vi.mock("expo-router", () => ({ useRouter: () => ({ back }) }));

afterEach(() => {
  cleanup();
  back.mockClear();
});

it.each([
  ["Close", <CloseButton key="close" />],
  ["Back", <HeaderBackButton key="back" />],
])("%s leaves the screen", (name, control) => {
  render(control);
  fireEvent.click(screen.getByRole("button", { name }));
  expect(back).toHaveBeenCalledOnce();
});

it("does what it is told in place of going back", () => {
  const onPress = vi.fn();
  render(<CloseButton onPress={onPress} />);
  fireEvent.click(screen.getByRole("button", { name: "Close" }));
  expect(onPress).toHaveBeenCalledOnce();
  expect(back).not.toHaveBeenCalled();
});
