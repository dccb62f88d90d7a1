// @vitest-environment jsdom
import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { act, cleanup, render, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { BackNavigationProvider, CtaPortal } from "../../kit";
import { getWelcomeTitleStyle } from "./title-style";
import { WelcomeScreen } from "./welcome-screen";

vi.mock("expo-router", () => ({ useIsFocused: () => true, useFocusEffect: () => {}, router: {} }));
vi.mock("./sky-landscape", () => ({ SkyLandscape: () => null }));
const { begin, machine } = vi.hoisted(() => ({ begin: vi.fn(), machine: { state: "welcome" } }));
vi.mock("../../machine/flow", () => ({
  useSend: () => begin,
  useSnapshot: (select: (snapshot: object) => unknown) =>
    select({ matches: (state: string) => state === machine.state }),
}));

beforeEach(() => {
  vi.useFakeTimers();
  begin.mockClear();
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const pass = (ms: number) => act(() => void vi.advanceTimersByTime(ms));
const open = (isShown = true) => (
  <I18nProvider i18n={i18n}>
    <BackNavigationProvider>
      <CtaPortal.Provider>
        {isShown ? <WelcomeScreen /> : null}
        <CtaPortal.Host />
      </CtaPortal.Provider>
    </BackNavigationProvider>
  </I18nProvider>
);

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
  const { rerender } = render(open());
  press("onboarding.welcome.get-started");
  pass(140);
  expect(begin).not.toHaveBeenCalled();
  pass(820);

  rerender(open(false));
  rerender(open());
  const button = screen.getByTestId("onboarding.welcome.get-started");
  act(() => {
    button.click();
    button.click();
  });
  pass(139);
  expect(begin).not.toHaveBeenCalled();
  pass(1);
  expect(begin).toHaveBeenCalledTimes(1);
});

it("begins nothing when it is left before", () => {
  const { unmount } = render(open());
  press("onboarding.welcome.get-started");
  unmount();
  pass(1000);
  expect(begin).not.toHaveBeenCalled();
});

it("offers to go on where the user left off, and points there when the sky has come to rest", () => {
  machine.state = "resume-welcome";
  render(open());
  screen.getByRole("button", { name: "Continue where you left off" });
  pass(16_015);
  expect(screen.queryByTestId("onboarding.welcome.cta-arrow")).toBeNull();
  pass(1);
  screen.getByTestId("onboarding.welcome.cta-arrow");
});
