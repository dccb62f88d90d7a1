// @vitest-environment jsdom
import { act, cleanup, render } from "@testing-library/react";
import type { ReactNode } from "react";
import { Uniwind } from "uniwind";
import { afterEach, expect, it, vi } from "vitest";
import { useAppearanceStore } from "#/src/features/settings/appearance-store";
import { AppThemeProvider } from "./app-theme-provider";

const native = vi.hoisted(() => ({ setNativeTheme: vi.fn(), setSystemNavigationBarColor: vi.fn() }));
vi.mock("#/src/platform/native-ui", () => ({ ...native, rgbaToAndroidHex: (colour: string) => colour }));

const navigation = vi.hoisted(() => ({ theme: {} as { dark?: boolean; colors?: Record<string, string> } }));
vi.mock("expo-router", () => ({
  DefaultTheme: { dark: false, colors: { border: "light border" } },
  DarkTheme: { dark: true, colors: { border: "dark border" } },
  ThemeProvider: ({ value, children }: { value: object; children: ReactNode }) => {
    navigation.theme = value;
    return children;
  },
}));

afterEach(() => {
  cleanup();
  __phone.window.reset();
});

it("draws the router and the native views in the preferred scheme", () => {
  __phone.window.set({ colorScheme: "dark" });
  render(<AppThemeProvider />);
  expect(navigation.theme).toMatchObject({
    dark: true,
    colors: { border: "dark border", card: "#110D09", text: "#F3F2F2" },
  });
  expect(native.setNativeTheme).toHaveBeenLastCalledWith("default", "dark", "system");
  expect(native.setSystemNavigationBarColor).toHaveBeenLastCalledWith("#110D09", "dark");

  act(() => useAppearanceStore.setState({ preference: "light" }));
  expect(navigation.theme).toMatchObject({ dark: false, colors: { background: "#FFFDFB" } });
  expect(native.setNativeTheme).toHaveBeenLastCalledWith("default", "light", "light");
  expect(Uniwind.currentTheme).toBe("light");
  expect(JSON.parse(localStorage.getItem("mavu.stores\\mavu.store.appearance") ?? "")).toEqual({
    state: { preference: "light" },
    version: 0,
  });
});
