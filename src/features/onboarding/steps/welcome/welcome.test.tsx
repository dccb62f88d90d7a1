// @vitest-environment jsdom
import { act, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { openStep } from "../testing";
import { getWelcomeTitleStyle } from "./title-style";
import { WelcomeScreen } from "./welcome-screen";

vi.mock("./sky-landscape", () => ({ SkyLandscape: () => null }));

beforeEach(() => void vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

const pass = (ms: number) => act(() => void vi.advanceTimersByTime(ms));
const open = (authEntryCompleted = false) =>
  openStep(null, <WelcomeScreen />, { context: { authEntryCompleted }, waits: true });

const press = (testID: string) => act(() => screen.getByTestId(testID).click());

it.each([
  [400, 1, undefined],
  [375, 1, { fontSize: 42, lineHeight: 50 }],
  [400, 0.5, { lineHeight: 48, includeFontPadding: false }],
  [320, 0.6, { fontSize: 38, lineHeight: 39, includeFontPadding: false }],
])("sizes the headline in a window %i px wide with the spacing %d", (width, spacingFactor, style) => {
  expect(getWelcomeTitleStyle(width, spacingFactor)).toEqual(style);
});

it("introduces itself once; then the button is there at once, and begins once", () => {
  const { show, step } = open();
  press("onboarding.welcome.get-started");
  pass(140);
  expect(step()).toBe("welcome");
  pass(820);

  show(null);
  show(<WelcomeScreen />);
  const button = screen.getByTestId("onboarding.welcome.get-started");
  act(() => {
    button.click();
    button.click();
  });
  pass(139);
  expect(step()).toBe("welcome");
  pass(1);
  expect(step()).toBe("phone");
});

it("begins nothing when it is left before", () => {
  const { show, step } = open();
  press("onboarding.welcome.get-started");
  show(null);
  pass(1000);
  expect(step()).toBe("welcome");
});

it("offers to go on where the user left off, and points there when the sky has come to rest", () => {
  open(true);
  screen.getByRole("button", { name: "Continue where you left off" });
  pass(16_015);
  expect(screen.queryByTestId("onboarding.welcome.cta-arrow")).toBeNull();
  pass(1);
  screen.getByTestId("onboarding.welcome.cta-arrow");
});
