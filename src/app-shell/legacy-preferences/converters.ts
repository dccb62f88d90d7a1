import { CALL_FONT_SIZES as MAVU_FONT_SIZES } from "#/src/features/calls/preferences";

/** The former app stored a position on the scale of sizes, counted from 1. */
export const fontSizeFromLegacyIndex = (index: unknown): number | undefined =>
  typeof index === "number" ? MAVU_FONT_SIZES[index - 1] : undefined;

const oneOf =
  <Value>(table: Record<string, Value>) =>
  (key: unknown): Value | undefined =>
    typeof key === "string" && Object.hasOwn(table, key) ? table[key] : undefined;

export const liveTranscribeFontWeight = oneOf({ regular: "400", "semi-bold": "600", bold: "700" });

export const liveTranscribeButtonDisplay = oneOf({
  "full-button": "full",
  "icon-only": "icon",
  hidden: "hidden",
} as const);

export const liveTranscribeButtonPosition = oneOf({
  left: "left",
  center: "center",
  right: "right",
} as const);

export const appearancePreference = oneOf({ system: "system", light: "light", dark: "dark" } as const);

/** The largest time that a date can hold. */
const MAX_TIME = 8.64e15;

export const timestampOrNothing = (time: unknown): number | undefined =>
  typeof time === "number" && time >= 0 && time <= MAX_TIME ? time : undefined;

export const booleanOrNothing = (value: unknown): boolean | undefined =>
  typeof value === "boolean" ? value : undefined;
