import { COLOR_GROUPS, collectBakedOpacityColorKeys } from "./builders";
import { defaultTheme } from "./default-theme";
import type { Variables } from "./types";
import { type TypographyVariant, typographyClass, typographyDefinitions } from "./typography";

/** Each of these utilities names its own group bare (`bg-brand-…`) and any other by its word (`bg-surface-…`). */
const OWN_GROUP = { background: "background-color", text: "text-color", border: "border-color" } as const;

/** Names that screens use in addition to those of the tokens. */
const ALIASES = {
  "--text-color-foreground": "text-neutral-strongest",
  "--text-color-foreground-subtle": "text-neutral-weak",
  "--background-color-surface-subtle": "background-neutral-weak",
  "--background-color-secondary-weakest": "background-secondary-weakest-enabled",
  "--background-color-success-strong": "background-success-strong-enabled",
  "--background-color-success-stronger": "background-success-stronger-default",
};

const lines = (entries: Iterable<[string, string]>, indent: string) =>
  Array.from(entries, ([name, value]) => `${indent}${name}: ${value};`).join("\n");

function colorClasses(): [string, string][] {
  const complete = collectBakedOpacityColorKeys(defaultTheme);
  const value = (variable: string) => (complete.has(variable) ? `var(${variable})` : `rgb(var(${variable}))`);
  const own = Object.keys(defaultTheme.light).flatMap((variable): [string, string][] => {
    const name = variable.slice("--color-".length);
    const group = COLOR_GROUPS.find((candidate) => name.startsWith(`${candidate}-`)) as string;
    const utility = OWN_GROUP[group as keyof typeof OWN_GROUP];
    const bare: [string, string][] = utility
      ? [[`--${utility}-${name.slice(group.length + 1)}`, value(variable)]]
      : [];
    return [[variable, value(variable)], ...bare];
  });
  return [
    ...own,
    ...Object.entries(ALIASES).map(([name, token]): [string, string] => [name, value(`--color-${token}`)]),
  ];
}

function sharedScales(): [string, string][] {
  const scales = Object.entries(defaultTheme.shared).map(
    ([variable, value]): [string, string] | undefined => {
      if (variable.startsWith("--shadow-")) return [variable, String(value)];
      if (variable.startsWith("--radius-")) return [variable.replace(".", "_"), `${value}px`];
      if (variable.startsWith("--z-")) return [variable.replace("--z-", "--z-index-"), String(value)];
      // The named steps would take over `max-w-md` and its kin; layout classes use the numeric scale.
      return variable === "--spacing-touch-target" ? [variable, `${value}px`] : undefined;
    },
  );
  return scales.filter((scale) => scale !== undefined);
}

/** A browser has no font scale for `Text` to follow, so there its sizes follow a variable that `Text` sets. */
function typographyUtility(variant: TypographyVariant): string {
  const { fontFamily, fontSize, lineHeight, weight, letterSpacing } = typographyDefinitions[variant];
  return `@utility ${typographyClass(variant)} {
  font-family: "${fontFamily}";
  font-size: ${fontSize}px;
  line-height: ${lineHeight}px;
  font-weight: ${weight};
  letter-spacing: ${letterSpacing}px;
  @variant web {
    font-family: "${fontFamily}", system-ui, sans-serif;
    font-size: calc(${fontSize}px * var(--font-scale, 1));
    line-height: calc(${lineHeight}px * var(--font-scale, 1));
  }
}`;
}

const scheme = (name: "light" | "dark", variables: Variables) =>
  `    @variant ${name} {\n${lines(Object.entries(variables) as [string, string][], "      ")}\n    }`;

/** The stylesheet that gives the tokens their classes. */
export function buildThemeCss(): string {
  const variants = Object.keys(typographyDefinitions) as TypographyVariant[];
  return `/* Written by \`npm run theme\` from the tokens beside it. */
@layer theme {
  :root {
${scheme("light", defaultTheme.light)}
${scheme("dark", defaultTheme.dark)}
  }
}

@theme inline reference {
  --color-*: initial;
  --color-black: #000000;
  --color-white: #ffffff;
${lines(colorClasses(), "  ")}
}

@theme {
${lines(sharedScales(), "  ")}
}

/* \`Text\` makes these names from its variant, so no source holds them whole. */
@source inline("{${variants.map(typographyClass).join(",")}}");

${variants.map(typographyUtility).join("\n\n")}
`;
}
