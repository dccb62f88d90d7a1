import { digitsOf } from "../digits";

/** The national digits of a typed or pasted number: the dial code shown beside the field isn't repeated in it. */
export function readNationalDigits(text: string, dialCode: string): string {
  const digits = digitsOf(text);
  const dialDigits = digitsOf(dialCode);
  if (!dialDigits) return digits;
  if (text.replace(/[^\d+]/g, "").startsWith(`+${dialDigits}`)) return digits.slice(dialDigits.length);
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
  const erasedSeparator =
    selection.start === selection.end && text.length < shown.length && digits === digitsOf(shown);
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
