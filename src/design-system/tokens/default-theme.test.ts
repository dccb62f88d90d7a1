import { readFileSync } from "node:fs";
import { expect, it } from "vitest";
import { defaultTheme } from "./default-theme";
import { buildThemeCss } from "./theme-css";

it("names the same colours in both schemes", () => {
  expect(Object.keys(defaultTheme.dark)).toEqual(Object.keys(defaultTheme.light));
});

it.each([
  ["--color-background-neutral-strongest", "238 231 225", "0 0 0"],
  ["--color-background-brand-stronger-enabled", "31 92 255", "76 126 255"],
  ["--color-border-warning-weaker", "250 216 200", "106 56 13"],
  ["--color-transparent-fills-thinner", "rgba(255,255,255,0)", "rgba(63,59,54,0)"],
  ["--color-background-transparent-beige", "rgba(235,230,224,0.5)", "rgba(80,77,74,0.5)"],
  ["--color-text-gradient-sad-to", "0 132 181", "15 163 207"],
])("%s is %s in light and %s in dark", (name, light, dark) => {
  expect([defaultTheme.light[name], defaultTheme.dark[name]]).toEqual([light, dark]);
});

it("has a stylesheet in step with the tokens (`npm run theme` writes it)", () => {
  expect(readFileSync(`${import.meta.dirname}/theme.css`, "utf8")).toBe(buildThemeCss());
});
