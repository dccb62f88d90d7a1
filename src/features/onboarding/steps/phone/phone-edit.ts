import { COUNTRIES, type Country } from "#/src/foundation/phone-numbers/countries";
import { digitsOf } from "../digits";

const inDialForm = (text: string): string => text.replace(/[^\d+]/g, "");

const LONGEST_DIAL_CODE = "+000".length;

/** Reads a number with the dial code of another country than the selected one. `begun` is an incomplete dial code. */
export function readForeignNumber(
  text: string,
  dialCode: string,
): { country: Country; digits: string } | { begun: string } | undefined {
  const number = inDialForm(text);
  if (!number.startsWith("+") || number.startsWith(dialCode)) return;
  const country = COUNTRIES.find((candidate) => number.startsWith(candidate.dialCode));
  if (country) return { country, digits: number.slice(country.dialCode.length) };
  return number.length < LONGEST_DIAL_CODE ? { begun: number } : undefined;
}

/** The digits of a typed or pasted number without the dial code, which is already shown beside the field. */
export function readNationalDigits(text: string, dialCode: string): string {
  const digits = digitsOf(text);
  const dialDigits = digitsOf(dialCode);
  if (!dialDigits) return digits;
  if (inDialForm(text).startsWith(`+${dialDigits}`)) return digits.slice(dialDigits.length);
  if (digits.startsWith(`00${dialDigits}`)) return digits.slice(dialDigits.length + 2);
  return digits;
}

interface PhoneEdit {
  /** The formatted number before the edit, and what was selected in it. */
  shown: string;
  selection: { start: number; end: number };
  /** What the field holds after the edit. */
  text: string;
  dialCode: string;
}

/** The digits after an edit of the formatted number, and how many of them are before the cursor. */
export function readPhoneEdit({ shown, selection, text, dialCode }: PhoneEdit) {
  const digits = readNationalDigits(text, dialCode);
  // The digits after the selection don't change, so the cursor is right before them.
  const behind = digitsOf(shown.slice(selection.end)).length;
  const cursor = Math.max(digits.length - behind, 0);
  // Erasing only a separator counts as erasing the digit before it. Autofill isn't meant: it removes several at once.
  const erasedSeparator =
    selection.start === selection.end && text.length === shown.length - 1 && digits === digitsOf(shown);
  return erasedSeparator && cursor > 0
    ? { digits: digits.slice(0, cursor - 1) + digits.slice(cursor), cursor: cursor - 1 }
    : { digits, cursor };
}

/** The place in the text right after the given number of digits. */
export function offsetAfterDigits(text: string, count: number): number {
  let offset = 0;
  for (let passed = 0; passed < count && offset < text.length; offset++) {
    if (/\d/.test(text.charAt(offset))) passed++;
  }
  return offset;
}
