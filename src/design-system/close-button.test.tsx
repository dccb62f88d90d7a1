// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import { CloseButton } from "./close-button";
import { HeaderBackButton } from "./header";

const router = vi.hoisted(() => ({ canGoBack: vi.fn(() => true), back: vi.fn(), replace: vi.fn() }));
vi.mock("expo-router", () => ({ useRouter: () => router }));

afterEach(() => {
  cleanup();
  vi.clearAllMocks();
});

it.each([
  ["Close", <CloseButton key="close" />],
  ["Back", <HeaderBackButton key="back" />],
])("%s leaves the screen", (name, control) => {
  render(control);
  fireEvent.click(screen.getByRole("button", { name }));
  expect(router.back).toHaveBeenCalledOnce();

  // After a reload or a link nothing lies beneath.
  router.canGoBack.mockReturnValueOnce(false);
  fireEvent.click(screen.getByRole("button", { name }));
  expect(router.back).toHaveBeenCalledOnce();
  expect(router.replace).toHaveBeenCalledWith("/(app)/(tabs)");
});

it("does what it is told in place of going back", () => {
  const onPress = vi.fn();
  render(<CloseButton onPress={onPress} />);
  fireEvent.click(screen.getByRole("button", { name: "Close" }));
  expect(onPress).toHaveBeenCalledOnce();
  expect(router.back).not.toHaveBeenCalled();
});
