import { hexToChannels } from "./builders";
import { colors } from "./colors";
import { shared } from "./shared";
import type { ThemeDefinition } from "./types";
import { typography } from "./typography";

const variablesOf = (scheme: 0 | 1) =>
  Object.fromEntries(
    Object.entries(colors).map(([name, values]) => [`--color-${name}`, hexToChannels(values[scheme])]),
  );

export const defaultTheme: ThemeDefinition = {
  name: "default",
  shared,
  light: variablesOf(0),
  dark: variablesOf(1),
  typography,
};
