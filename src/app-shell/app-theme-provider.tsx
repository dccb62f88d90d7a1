import { DarkTheme, DefaultTheme, ThemeProvider } from "expo-router";
import { type ReactNode, useEffect, useLayoutEffect } from "react";
import { Uniwind } from "uniwind";
import { MavuThemeProvider, useTheme } from "#/src/design-system/theme";
import type { ThemeDefinition } from "#/src/design-system/tokens/types";
import { useAppearanceStore } from "#/src/features/settings/appearance-store";
import { rgbaToAndroidHex, setNativeTheme, setSystemNavigationBarColor } from "#/src/platform/native-ui";

/** The colours of what the router draws itself: screens and headers. */
function NavigationThemeProvider({ children }: { children?: ReactNode }) {
  const { colorScheme, tokens } = useTheme();
  const { background, text } = tokens.colors;
  const base = colorScheme === "dark" ? DarkTheme : DefaultTheme;
  const colors = {
    ...base.colors,
    primary: text.brand.strong,
    background: background.beige.weakest,
    card: background.beige.weakest,
    text: text.neutral.strongest,
  };
  return <ThemeProvider value={{ ...base, colors }}>{children}</ThemeProvider>;
}

/** Native views and the system's navigation bar draw in the same theme. */
function NativeThemeSync() {
  const { themeName, colorScheme, preference, tokens } = useTheme();
  useEffect(() => {
    setNativeTheme(themeName, colorScheme, preference);
    setSystemNavigationBarColor(rgbaToAndroidHex(tokens.colors.background.beige.weakest), colorScheme);
  }, [themeName, colorScheme, preference, tokens]);
  return null;
}

export function AppThemeProvider({ children, theme }: { children?: ReactNode; theme?: ThemeDefinition }) {
  const preference = useAppearanceStore((state) => state.preference);
  useLayoutEffect(() => Uniwind.setTheme(preference), [preference]);
  return (
    <MavuThemeProvider preference={preference} theme={theme}>
      <NativeThemeSync />
      <NavigationThemeProvider>{children}</NavigationThemeProvider>
    </MavuThemeProvider>
  );
}
