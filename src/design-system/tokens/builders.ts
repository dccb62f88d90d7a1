import type { ShadowToken, ThemeDefinition, Variables } from "./types";

export const COLOR_GROUPS = [
  "background",
  "surface",
  "border",
  "text",
  "icon",
  "miscellaneous",
  "transparent-fills",
] as const;

const isComplete = (value: string) => /^rgba?\(/.test(value);
const byte = (value: number) => value.toString(16).toUpperCase().padStart(2, "0");

/** A colour as a variable holds it: "R G B", so that a class may add an opacity, or "rgba(…)" with its own. */
export function hexToChannels(hex: string, alpha?: number): string {
  const [red, green, blue] = [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16));
  if (alpha !== undefined) return `rgba(${red},${green},${blue},${alpha})`;
  if (hex.length !== 9) return `${red} ${green} ${blue}`;
  const opacity = Math.round((Number.parseInt(hex.slice(7), 16) / 255) * 100) / 100;
  return `rgba(${red},${green},${blue},${opacity})`;
}

export function channelsToHex(channels: string): string {
  const [red = 0, green = 0, blue = 0] = channels.split(" ").map(Number);
  return `#${byte(red)}${byte(green)}${byte(blue)}`;
}

export const mergeThemeValues = (theme: ThemeDefinition, scheme: "light" | "dark"): Variables => ({
  ...theme.shared,
  ...theme[scheme],
});

function extractByPrefix(variables: Variables, word: string): Variables {
  const prefix = `--${word}-`;
  const found = Object.entries(variables).filter(([name]) => name.startsWith(prefix));
  return Object.fromEntries(found.map(([name, value]) => [name.slice(prefix.length), value]));
}

interface ColorTree {
  [word: string]: string | ColorTree;
}

export function buildTokenColors(variables: Variables): ColorTree {
  const colors: ColorTree = {};
  for (const [name, value] of Object.entries(extractByPrefix(variables, "color"))) {
    if (typeof value !== "string") continue;
    const path = name.split("-");
    const last = path.pop() as string;
    let level = colors;
    for (const word of path) {
      const existing = level[word];
      const next = typeof existing === "object" ? existing : {};
      level[word] = next;
      level = next;
    }
    level[last] = isComplete(value) ? value : channelsToHex(value);
  }
  return colors;
}

const EMPTY_SHADOW: ShadowToken = {
  boxShadow: "none",
  style: {
    shadowColor: "#000000",
    shadowOffset: { width: 0, height: 0 },
    shadowOpacity: 0,
    shadowRadius: 0,
    elevation: 0,
  },
  ios: { radius: 0, x: 0, y: 0, color: "#00000000" },
  android: { elevation: 0, ambientShadowColor: "#00000000", spotShadowColor: "#00000000" },
};

function parseShadowCSS(text: string): ShadowToken {
  const shape = /^(\d+)\s+(\d+)px\s+(\d+)px\s+(rgba?\([^)]*\))$/.exec(text);
  if (!shape) return EMPTY_SHADOW;
  const [x, y, blur] = shape.slice(1, 4).map(Number) as [number, number, number];
  const parts = /^rgba?\((\d+),(\d+),(\d+)(?:,([\d.]+))?\)$/.exec(shape[4] as string);
  const color = parts ? `#${parts.slice(1, 4).map(Number).map(byte).join("")}` : "#000000";
  const opacity = Number(parts?.[4] ?? 1);
  const colorWithAlpha = color + byte(Math.round(opacity * 255));
  const elevation = Math.max(1, Math.round(blur / 2));
  return {
    boxShadow: text,
    style: {
      shadowColor: color,
      shadowOffset: { width: x, height: y },
      shadowOpacity: opacity,
      shadowRadius: blur,
      elevation,
    },
    ios: { radius: blur, x, y, color: colorWithAlpha },
    android: { elevation, ambientShadowColor: colorWithAlpha, spotShadowColor: colorWithAlpha },
  };
}

const buildTokenShadows = (variables: Variables) =>
  Object.fromEntries(
    Object.entries(extractByPrefix(variables, "shadow")).map(([name, text]) => [
      name,
      parseShadowCSS(String(text)),
    ]),
  );

export const buildDerivedTokens = (variables: Variables) => ({
  colors: buildTokenColors(variables),
  spacing: extractByPrefix(variables, "spacing"),
  radius: extractByPrefix(variables, "radius"),
  zIndex: extractByPrefix(variables, "z"),
  fontFamily: extractByPrefix(variables, "font"),
  ring: extractByPrefix(variables, "ring"),
  shadows: buildTokenShadows(variables),
});

/** Colours that bring an opacity of their own in at least one scheme. */
export function collectBakedOpacityColorKeys(theme: ThemeDefinition): Set<string> {
  const all = [mergeThemeValues(theme, "light"), mergeThemeValues(theme, "dark")].flatMap(Object.entries);
  return new Set(
    all
      .filter(
        ([name, value]) => name.startsWith("--color-") && typeof value === "string" && isComplete(value),
      )
      .map(([name]) => name),
  );
}

/** A variable that is a complete colour in one scheme must be one in the other too, never a bare triplet. */
export function normalizeRuntimeThemeValues(variables: Variables, names: ReadonlySet<string>): Variables {
  const normalize = (name: string, value: string | number) => {
    const channels = names.has(name) && typeof value === "string" && /^(\d+)\s+(\d+)\s+(\d+)$/.exec(value);
    return channels ? `rgb(${channels.slice(1).join(", ")})` : value;
  };
  return Object.fromEntries(Object.entries(variables).map(([name, value]) => [name, normalize(name, value)]));
}
