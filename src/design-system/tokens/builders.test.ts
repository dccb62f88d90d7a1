import { describe, expect, it } from "vitest";
import {
  buildDerivedTokens,
  buildTokenColors,
  channelsToHex,
  collectBakedOpacityColorKeys,
  hexToChannels,
  mergeThemeValues,
  normalizeRuntimeThemeValues,
} from "./builders";
import { defaultTheme } from "./default-theme";

const shadowOf = (text: string) => buildDerivedTokens({ "--shadow-it": text }).shadows.it;

it.each([
  ["#1F5CFF", undefined, "31 92 255"],
  ["#00000066", undefined, "rgba(0,0,0,0.4)"],
  ["#FFFFFF00", undefined, "rgba(255,255,255,0)"],
  ["#000000", 0, "rgba(0,0,0,0)"],
  ["#00000066", 0.5, "rgba(0,0,0,0.5)"],
])("writes %s with opacity %s as %s", (hex, alpha, text) => {
  expect(hexToChannels(hex, alpha)).toBe(text);
});

it("reads channels back, a missing one as 0", () => {
  expect([channelsToHex("31 92 255"), channelsToHex("0 0")]).toEqual(["#1F5CFF", "#000000"]);
});

describe("shadows", () => {
  it.each([
    ["0 2px 13px rgba(0,0,0,0.18)", 7, "#0000002E"],
    ["0 10px 35px rgba(0,0,0,0.1)", 18, "#0000001A"],
    ["0 8px 20px rgba(47,42,40,0.16)", 10, "#2F2A2829"],
    ["0 2px 0px rgb(0,0,0)", 1, "#000000FF"],
    // Spaces between the channels: the shape counts, the colour doesn't.
    ["0 2px 4px rgb(9, 9, 9)", 2, "#000000FF"],
  ])("%s stands %d high", (text, elevation, color) => {
    expect(shadowOf(text)).toMatchObject({
      boxShadow: text,
      android: { elevation, spotShadowColor: color, ambientShadowColor: color },
    });
  });

  it.each(["none", "2px 2px 4px rgba(0,0,0,0.1)", "0 -2px 4px rgba(0,0,0,0.1)"])(
    "%s is no shadow",
    (text) => {
      expect(shadowOf(text)).toMatchObject({ boxShadow: "none", style: { elevation: 0, shadowOpacity: 0 } });
    },
  );
});

it("nests colours by the words of their names and lets a longer name replace a shorter one", () => {
  const variables = {
    "--color-text-brand": "0 0 0",
    "--color-text-brand-strong": "31 92 255",
    "--color-transparent-fills-thick": "rgba(1,2,3,0.9)",
    "--color-count": 3,
  };
  expect(buildTokenColors(variables)).toEqual({
    text: { brand: { strong: "#1F5CFF" } },
    transparent: { fills: { thick: "rgba(1,2,3,0.9)" } },
  });
});

it("makes a colour complete in both schemes when one scheme gives it an opacity", () => {
  const theme = {
    ...defaultTheme,
    shared: {},
    light: { "--color-a": "63 59 54", "--color-b": "1 2 3" },
    dark: { "--color-a": "rgba(0,0,0,0.4)", "--color-b": "1 2 3" },
  };
  const complete = collectBakedOpacityColorKeys(theme);
  expect(normalizeRuntimeThemeValues(mergeThemeValues(theme, "light"), complete)).toEqual({
    "--color-a": "rgb(63, 59, 54)",
    "--color-b": "1 2 3",
  });
});
