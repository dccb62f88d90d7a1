import { digitsOf } from "../digits";
import { offsetAfterDigits } from "../phone/phone-edit";

export interface TextSelection {
  start: number;
  end: number;
}

/** The field's text and selection. */
export interface BirthdayText {
  text: string;
  selection: TextSelection;
}

const MAX_DIGITS = 8;

const readDigits = (text: string): string => digitsOf(text).slice(0, MAX_DIGITS);

/** Adds a slash only together with the digit after it: one at the end would come back each time it is erased. */
const withSlashes = (digits: string): string =>
  [digits.slice(0, 2), digits.slice(2, 4), digits.slice(4)].filter(Boolean).join("/");

/** Corrects a selection that is reversed or outside the text. */
export function readSelection(text: string, { start, end }: TextSelection): TextSelection {
  const within = (offset: number) => Math.min(Math.max(offset, 0), text.length);
  return { start: within(Math.min(start, end)), end: within(Math.max(start, end)) };
}

/** Adds the slashes to the typed text. The caret stays after the same digit. */
export function editBirthday(shown: BirthdayText, typed: string): BirthdayText {
  const { start, end } = readSelection(shown.text, shown.selection);
  const digits = readDigits(typed);
  const kept = readDigits(shown.text).length - readDigits(shown.text.slice(start, end)).length;
  const inserted = digits.length - kept;
  const text = withSlashes(digits);
  const caret = offsetAfterDigits(text, readDigits(shown.text.slice(0, start)).length + inserted);
  return { text, selection: { start: caret, end: caret } };
}
