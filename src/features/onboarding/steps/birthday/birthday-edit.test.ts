import { expect, it } from "vitest";
import { editBirthday } from "./birthday-edit";

/** "|" marks the caret, and two of them a selection. */
function read(marked: string) {
  const [before = "", selected = "", after] = marked.split("|");
  const end = after === undefined ? before.length : before.length + selected.length;
  return { text: marked.replaceAll("|", ""), selection: { start: before.length, end } };
}

const mark = ({ text, selection: { start } }: ReturnType<typeof read>) =>
  `${text.slice(0, start)}|${text.slice(start)}`;

it("puts a slash before the digit behind it, never after the last one", () => {
  let shown = read("|");
  const seen = [..."01151990"].map((digit) => {
    shown = editBirthday(shown, shown.text + digit);
    return mark(shown);
  });
  expect(seen).toEqual([
    "0|",
    "01|",
    "01/1|",
    "01/15|",
    "01/15/1|",
    "01/15/19|",
    "01/15/199|",
    "01/15/1990|",
  ]);
});

it.each([
  ["a paste with too many digits", "|", "01.15.19901", "01/15/1990|"],
  ["Backspace behind a slash", "12/|34", "1234", "12|/34"],
  ["Backspace once more", "12|/34", "1/34", "1|3/4"],
  ["a digit in the middle", "1|3/4", "123/4", "12|/34"],
  ["a digit that moves a slash", "12|/34", "125/34", "12/5|3/4"],
  ["a digit over a selection", "|12|/34", "5/34", "5|3/4"],
  ["a letter", "12|/34", "12x/34", "12|/34"],
  ["clearing", "12/3|", "", "|"],
])("keeps the caret behind its digit: %s", (_what, shown, typed, expected) => {
  expect(mark(editBirthday(read(shown), typed))).toBe(expected);
});
