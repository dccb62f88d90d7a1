import { MavuContactsModule } from "#/src/platform/contacts";
import { DEFAULT_COUNTRY_CODE } from "./countries";

/** Offsets into a text; equal ones are a cursor. */
export interface TextSelection {
  start: number;
  end: number;
}

const isDialableCharacter = (character: string) => /^[0-9+*#]$/.test(character);

/** Only the dialable characters of a text: the raw value that the dialer keeps, edits and calls. */
export const normalizeDialedInput = (text: string): string => text.replace(/[^0-9+*#]/g, "");

const NANP_INTERNATIONAL = /^\+1(\d{0,10})$/;

/** Formats "+1" and up to ten digits as a North American number from the first digit on; else answers `fallback`. */
function formatNanpInternationalPartial(rawValue: string, fallback: string): string {
  const tail = NANP_INTERNATIONAL.exec(rawValue)?.[1];
  if (tail === undefined) return fallback;
  if (tail === "") return "+1";
  const [area, exchange, line] = [tail.slice(0, 3), tail.slice(3, 6), tail.slice(6)];
  if (!exchange) return `+1 (${area})`;
  return `+1 (${area}) ${exchange}${line && `-${line}`}`;
}

/** The number as it is shown while typed: every dialable character in its order, and separators between them. */
export function formatDialedInput(rawValue: string, region: string): string {
  if (!rawValue) return "";
  const isPlusMisplaced = rawValue.lastIndexOf("+") > 0;
  if (isPlusMisplaced || /[*#]/.test(rawValue)) return rawValue;
  let formatted = rawValue;
  try {
    formatted = MavuContactsModule.formatAsYouType(rawValue, region);
  } catch {}
  return formatNanpInternationalPartial(rawValue, formatted);
}

const clamp = (offset: number, length: number) => Math.min(Math.max(offset, 0), length);

export function clampSelection({ start, end }: TextSelection, displayLength: number): TextSelection {
  const [from, to] = [clamp(start, displayLength), clamp(end, displayLength)];
  return { start: Math.min(from, to), end: Math.max(from, to) };
}

const toRawOffset = (displayValue: string, offset: number) =>
  normalizeDialedInput(displayValue.slice(0, Math.max(offset, 0))).length;

export const displaySelectionToRawSelection = (
  displayValue: string,
  { start, end }: TextSelection,
): TextSelection => ({ start: toRawOffset(displayValue, start), end: toRawOffset(displayValue, end) });

/** The cursor just after the given number of dialable characters: separators that follow stay behind it. */
export function displaySelectionAfterRawOffset(rawValue: string, rawOffset: number): TextSelection {
  const displayValue = formatDialedInput(rawValue, DEFAULT_COUNTRY_CODE);
  const cursorAt = (offset: number): TextSelection => ({ start: offset, end: offset });
  if (rawOffset <= 0) return cursorAt(0);
  if (rawOffset >= normalizeDialedInput(displayValue).length) return cursorAt(displayValue.length);
  let passed = 0;
  let offset = 0;
  while (passed < rawOffset) {
    if (isDialableCharacter(displayValue.charAt(offset))) passed++;
    offset++;
  }
  return cursorAt(offset);
}
