import type { DialerContactSuggestion } from "#/src/platform/contacts";

/** From this many typed digits on, a contact's number that ends with them counts as completely typed. */
const COMPLETE_MATCH_MIN_DIGITS = 7;
/** Calling codes and trunk prefixes that the user may have left out. */
const MAX_LEADING_DIGITS = 3;

const stripToDigits = (text: string): string => text.replace(/[^0-9]/g, "");

const isNanp = (countryCode: string) => countryCode === "US" || countryCode === "CA";
const withoutLeadingOne = (digits: string) => digits.replace(/^1/, "");

export interface TypedDigits {
  /** Every digit of the number. */
  inputE164Digits: string;
  /** The same, but without the "1" of a North American number that was typed with "+1". */
  rawInputDigits: string;
}

export function getTypedDigits(rawValue: string, countryCode: string): TypedDigits {
  const digits = stripToDigits(rawValue);
  const isInternational = rawValue.trim().startsWith("+") && isNanp(countryCode);
  return { inputE164Digits: digits, rawInputDigits: isInternational ? withoutLeadingOne(digits) : digits };
}

/** The digits after the calling code; `callingCode` is the one that the phone has recognised. */
export function getNationalDigits(
  rawValue: string,
  countryCode: string,
  callingCode?: string | null,
): string {
  const digits = stripToDigits(rawValue);
  if (!rawValue.trim().startsWith("+")) return digits;
  if (callingCode && digits.startsWith(callingCode)) return digits.slice(callingCode.length);
  return isNanp(countryCode) ? withoutLeadingOne(digits) : digits;
}

export const numberOf = ({ e164Number, phoneNumber }: DialerContactSuggestion): string =>
  e164Number || phoneNumber;

const candidatesOf = (suggestion: DialerContactSuggestion): string[] =>
  [numberOf(suggestion), suggestion.formattedNumber, suggestion.phoneNumber]
    .map(stripToDigits)
    .filter((digits) => digits !== "");

function startsWithDigits(candidate: string, { inputE164Digits, rawInputDigits }: TypedDigits): boolean {
  if (inputE164Digits && candidate.startsWith(inputE164Digits)) return true;
  if (!rawInputDigits) return false;
  for (let skipped = 0; skipped <= MAX_LEADING_DIGITS && skipped < candidate.length; skipped++) {
    if (candidate.startsWith(rawInputDigits, skipped)) return true;
  }
  return false;
}

function isWholeNumber(candidate: string, { inputE164Digits, rawInputDigits }: TypedDigits): boolean {
  if (candidate === inputE164Digits || candidate === rawInputDigits) return true;
  const leading = candidate.length - rawInputDigits.length;
  return (
    rawInputDigits.length >= COMPLETE_MATCH_MIN_DIGITS &&
    leading >= 1 &&
    leading <= MAX_LEADING_DIGITS &&
    candidate.endsWith(rawInputDigits)
  );
}

/** Whether the contact's number continues the typed digits; false once it is typed completely. */
export function suggestionMatchesInput(suggestion: DialerContactSuggestion, typed: TypedDigits): boolean {
  const candidates = candidatesOf(suggestion);
  return (
    candidates.some((candidate) => startsWithDigits(candidate, typed)) &&
    !candidates.some((candidate) => isWholeNumber(candidate, typed))
  );
}

function countSharedEnd(a: string, b: string): number {
  const most = Math.min(a.length, b.length);
  let shared = 0;
  while (shared < most && a.at(-1 - shared) === b.at(-1 - shared)) shared++;
  return shared;
}

/** Which digits of the formatted number were typed: from `start` up to `end`, counted among its digits. */
export function computeHighlightMatchRange(
  suggestion: DialerContactSuggestion,
  { inputE164Digits, rawInputDigits }: TypedDigits,
): { start: number; end: number } {
  const formatted = stripToDigits(suggestion.formattedNumber);
  const index = rawInputDigits ? formatted.indexOf(rawInputDigits) : -1;
  if (index >= 0) return { start: index, end: index + rawInputDigits.length };

  const e164 = stripToDigits(numberOf(suggestion));
  if (!inputE164Digits || !e164.startsWith(inputE164Digits)) return { start: 0, end: 0 };
  // The two forms differ at their head alone, such as "44" and "0" before the same digits.
  const shared = countSharedEnd(e164, formatted);
  const typedBeyondHead = Math.max(0, inputE164Digits.length - (e164.length - shared));
  return { start: 0, end: Math.min(formatted.length, formatted.length - shared + typedBeyondHead) };
}
