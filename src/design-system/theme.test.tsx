// @vitest-environment jsdom
import { act, cleanup, renderHook } from "@testing-library/react";
import type { ReactNode } from "react";
import { afterEach, expect, it, vi } from "vitest";
import { MavuThemeProvider, type ThemePreference, useTheme } from "./theme";
import { defaultTheme } from "./tokens/default-theme";

afterEach(() => {
  cleanup();
  __phone.window.reset();
});

const BACKGROUND = "--color-background-beige-weakest";

/**
 * Nests two providers and reads the theme inside the inner one. With one argument both get the
 * same preference; with two, the result shows which provider wins.
 */
function themeUnder(outer?: ThemePreference, inner = outer) {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <MavuThemeProvider preference={outer}>
      <MavuThemeProvider preference={inner}>{children}</MavuThemeProvider>
    </MavuThemeProvider>
  );
  return renderHook(useTheme, { wrapper }).result;
}

it("follows the phone without a preference, also while the app runs", () => {
  const theme = themeUnder();
  expect(theme.current).toMatchObject({ preference: "system", colorScheme: "light" });
  // Changed after the hook has rendered, so this passes only if the provider listens to the phone
  // instead of reading it once.
  act(() => __phone.window.set({ colorScheme: "dark" }));
  expect(theme.current.colorScheme).toBe("dark");
  expect(theme.current.cssVars[BACKGROUND]).toBe(defaultTheme.dark[BACKGROUND]);
  expect(theme.current.tokens.colors.background.beige.weakest).toBe("#110D09");
});

it("keeps a chosen scheme whatever the phone says, the nearest provider's first", () => {
  __phone.window.set({ colorScheme: "dark" });
  expect(themeUnder("light").current.colorScheme).toBe("light");
  expect(themeUnder("light", "dark").current.colorScheme).toBe("dark");
});

it("answers the light defaults with linear easings outside every provider", () => {
  const { colorScheme, themeName, tokens } = renderHook(useTheme).result.current;
  expect({ colorScheme, themeName }).toEqual({ colorScheme: "light", themeName: "default" });
  expect(tokens.motion.easing.standard(0.25)).toBe(0.25);
  expect(themeUnder("light").current.tokens.motion.easing.standard(0.25)).toBeCloseTo(0.0625);
});

it("stays with linear easings once loading the motion has failed", async () => {
  // The tests above may have loaded the easings already, and a module that holds them would not
  // run the failing loader. The import after the reset starts with a fresh module.
  vi.resetModules();
  const { getDefaultMotion } = await import("./tokens/motion");
  const failing = () => {
    throw new Error("no animation library");
  };
  expect(getDefaultMotion(failing).easing.enter(0.3)).toBe(0.3);
  // This call passes no failing loader and still gets the linear easing, so the first failure is
  // remembered and loading isn't tried again.
  expect(getDefaultMotion().easing.enter(0.3)).toBe(0.3);
});
