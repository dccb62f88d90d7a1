/*
 * Provides the current theme to the components below it. A provider settles on a colour scheme
 * from its preference or the phone, has the tokens for that scheme built from the theme
 * definition, and puts both into a context that `useTheme` reads. The same scheme goes to uniwind,
 * so that class names and tokens agree. Tokens are built as soon as a scheme is prepared, whereas
 * the CSS variables wait until someone reads them.
 */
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

type Prepared = Pick<ThemeContextValue, "cssVars"> & { derived: Omit<ThemeTokens, "motion"> };

function prepareScheme(theme: ThemeDefinition, scheme: ColorScheme): Prepared {
  const variables = mergeThemeValues(theme, scheme);
  let cssVars: Variables | undefined;
  return {
    // The builders read names at run time; the token types list the names that the default theme defines.
    derived: { ...buildDerivedTokens(variables), typography: theme.typography } as unknown as Omit<
      ThemeTokens,
      "motion"
    >,
    // Worked out at the first read and then kept. Spreading this object would read the getter and
    // so lose the delay.
    get cssVars() {
      cssVars ??= normalizeRuntimeThemeValues(variables, collectBakedOpacityColorKeys(theme));
      return cssVars;
    },
  };
}

/** Each scheme is worked out when it is first shown. */
function prepare(theme: ThemeDefinition): (scheme: ColorScheme) => Prepared {
  // One entry for each scheme, held as long as the returned function is. Switching from light to
  // dark and back builds two entries, not three.
  const prepared = new Map<ColorScheme, Prepared>();
  return (scheme) => {
    const known = prepared.get(scheme) ?? prepareScheme(theme, scheme);
    prepared.set(scheme, known);
    return known;
  };
}

/**
 * Lives at module level so that all providers of the default theme share its results. It must
 * stand above the context, whose default value calls it while the module loads.
 */
const prepareDefault = prepare(defaultTheme);

const createValue = (
  theme: ThemeDefinition,
  colorScheme: ColorScheme,
  preference: ThemePreference,
  prepared: Prepared,
  motion: ThemeTokens["motion"],
): ThemeContextValue => ({
  colorScheme,
  preference,
  themeName: theme.name,
  tokens: { ...prepared.derived, motion },
  // Passes the getter on instead of its value; a plain property would work out the variables for
  // each new context value, even under the default theme, where the provider itself doesn't need
  // them.
  get cssVars() {
    return prepared.cssVars;
  },
});

/**
 * What `useTheme` answers outside a provider: the light default theme with the fallback motion, so
 * a component can be drawn without any wrapper.
 */
const ThemeContext = createContext(
  createValue(defaultTheme, "light", "system", prepareDefault("light"), fallbackMotion),
);

export const useTheme = (): ThemeContextValue => use(ThemeContext);

/**
 * Whatever the phone reports other than "dark", a missing setting included, counts as light.
 */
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
  // An explicit preference beats the phone. Nothing is taken from an outer provider, so a nested
  // one without a preference goes back to following the phone.
  const colorScheme = preference === "system" ? systemScheme : preference;
  const prepared = (theme === defaultTheme ? prepareDefault : prepare(theme))(colorScheme);
  const value = createValue(theme, colorScheme, preference, prepared, theme.motion ?? getDefaultMotion());
  const content = <View className="flex-1">{children}</View>;

  return (
    <ThemeContext value={value}>
      <ScopedTheme theme={colorScheme}>
        {/* The stylesheet holds the default theme's variables already. */}
        {theme === defaultTheme ? (
          content
        ) : (
          <ScopedVariables variables={value.cssVars}>{content}</ScopedVariables>
        )}
      </ScopedTheme>
    </ThemeContext>
  );
}
