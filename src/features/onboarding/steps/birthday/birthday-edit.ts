import { digitsOf } from "../digits";
import { offsetAfterDigits } from "../phone/phone-edit";

export interface TextSelection {
  start: number;
  end: number;
}

/** What the field shows. */
export interface BirthdayText {
  text: string;
  selection: TextSelection;
}

const MAX_DIGITS = 8;

const readDigits = (text: string): string => digitsOf(text).slice(0, MAX_DIGITS);

/** No slash comes before the digit behind it, or it couldn't be erased. */
const withSlashes = (digits: string): string =>
  [digits.slice(0, 2), digits.slice(2, 4), digits.slice(4)].filter(Boolean).join("/");

/** In order and within the text, whatever the field reports. */
export function readSelection(text: string, { start, end }: TextSelection): TextSelection {
  const within = (offset: number) => Math.min(Math.max(offset, 0), text.length);
  return { start: within(Math.min(start, end)), end: within(Math.max(start, end)) };
}

/** Puts the slashes into what the user typed; the caret stays behind the digit that it stood behind. */
export function editBirthday(shown: BirthdayText, typed: string): BirthdayText {
  const { start, end } = readSelection(shown.text, shown.selection);
  const digits = readDigits(typed);
  const kept = readDigits(shown.text).length - readDigits(shown.text.slice(start, end)).length;
  const inserted = digits.length - kept;
  const text = withSlashes(digits);
  const caret = offsetAfterDigits(text, readDigits(shown.text.slice(0, start)).length + inserted);
  return { text, selection: { start: caret, end: caret } };
}
