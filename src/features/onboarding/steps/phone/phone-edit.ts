import { COUNTRIES, type Country } from "#/src/foundation/phone-numbers/countries";
import { digitsOf } from "../digits";

const inDialForm = (text: string): string => text.replace(/[^\d+]/g, "");

const LONGEST_DIAL_CODE = "+000".length;

/** A number that begins with the dial code of a country other than the selected one, or could yet do so. */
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

/** The national digits of a typed or pasted number: the dial code shown beside the field isn't repeated in it. */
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

/** What the user means by an edit of the formatted number, with the cursor as a count of the digits before it. */
export function readPhoneEdit({ shown, selection, text, dialCode }: PhoneEdit) {
  const digits = readNationalDigits(text, dialCode);
  // An edit leaves what stands behind the selection as it was.
  const behind = digitsOf(shown.slice(selection.end)).length;
  const cursor = Math.max(digits.length - behind, 0);
  // Autofill leaves out several separators at once, and doesn't select what it replaces.
  const erasedSeparator =
    selection.start === selection.end && text.length === shown.length - 1 && digits === digitsOf(shown);
  return erasedSeparator && cursor > 0
    ? { digits: digits.slice(0, cursor - 1) + digits.slice(cursor), cursor: cursor - 1 }
    : { digits, cursor };
}

/** The offset just behind the given number of digits. */
export function offsetAfterDigits(text: string, count: number): number {
  let offset = 0;
  for (let passed = 0; passed < count && offset < text.length; offset++) {
    if (/\d/.test(text.charAt(offset))) passed++;
  }
  return offset;
}
