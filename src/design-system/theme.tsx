import { createContext, type ReactNode, use } from "react";
import { View } from "react-native";
import { ScopedTheme, ScopedVariables } from "uniwind";
import { useColorSchemeSetting } from "#/src/platform/window";
import {
  buildDerivedTokens,
  collectBakedOpacityColorKeys,
  mergeThemeValues,
  normalizeRuntimeThemeValues,
} from "./tokens/builders";
import { defaultTheme } from "./tokens/default-theme";
import { fallbackMotion, getDefaultMotion } from "./tokens/motion";
import type { ThemeDefinition, ThemeTokens, Variables } from "./tokens/types";

export type ThemePreference = "light" | "dark" | "system";
export type ColorScheme = "light" | "dark";

interface ThemeContextValue {
  colorScheme: ColorScheme;
  preference: ThemePreference;
  themeName: string;
  tokens: ThemeTokens;
  cssVars: Variables;
}

type Prepared = Record<ColorScheme, { derived: Omit<ThemeTokens, "motion">; cssVars: Variables }>;

function prepare(theme: ThemeDefinition): Prepared {
  const complete = collectBakedOpacityColorKeys(theme);
  const build = (scheme: ColorScheme) => {
    const variables = mergeThemeValues(theme, scheme);
    return {
      // The builders read names at run time; the token types list the names that the default theme defines.
      derived: { ...buildDerivedTokens(variables), typography: theme.typography } as unknown as Omit<
        ThemeTokens,
        "motion"
      >,
      cssVars: normalizeRuntimeThemeValues(variables, complete),
    };
  };
  return { light: build("light"), dark: build("dark") };
}

const preparedDefault = prepare(defaultTheme);

const ThemeContext = createContext<ThemeContextValue>({
  colorScheme: "light",
  preference: "system",
  themeName: defaultTheme.name,
  tokens: { ...preparedDefault.light.derived, motion: fallbackMotion },
  cssVars: preparedDefault.light.cssVars,
});

export const useTheme = (): ThemeContextValue => use(ThemeContext);

const useSystemColorScheme = (): ColorScheme => (useColorSchemeSetting() === "dark" ? "dark" : "light");

interface MavuThemeProviderProps {
  children?: ReactNode;
  preference?: ThemePreference;
  theme?: ThemeDefinition;
}

export function MavuThemeProvider({
  children,
  preference = "system",
  theme = defaultTheme,
}: MavuThemeProviderProps) {
  const systemScheme = useSystemColorScheme();
  const colorScheme = preference === "system" ? systemScheme : preference;
  const prepared = theme === defaultTheme ? preparedDefault : prepare(theme);
  const { derived, cssVars } = prepared[colorScheme];
  const tokens = { ...derived, motion: theme.motion ?? getDefaultMotion() };
  const content = <View className="flex-1">{children}</View>;

  return (
    <ThemeContext value={{ colorScheme, preference, themeName: theme.name, tokens, cssVars }}>
      <ScopedTheme theme={colorScheme}>
        {/* The stylesheet holds the default theme's variables already. */}
        {theme === defaultTheme ? content : <ScopedVariables variables={cssVars}>{content}</ScopedVariables>}
      </ScopedTheme>
    </ThemeContext>
  );
}
