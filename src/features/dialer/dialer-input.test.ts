import { describe, expect, it } from "vitest";
import { displaySelectionAfterRawOffset } from "#/src/foundation/phone-numbers/dialed-number";
import {
  append,
  changeText,
  type DialerEdit,
  type DialerInputState,
  deleteLast,
  displayOf,
  insert,
  replaceWith,
} from "./dialer-input";

/** The number with "|" at the cursor, or around the selected stretch. */
function parse(text: string): DialerInputState {
  const [before = "", selected = "", after] = text.split("|");
  const isRange = after !== undefined;
  const rawValue = before + selected + (after ?? "");
  const offsetIn = (count: number) => displaySelectionAfterRawOffset(rawValue, count).end;
  const start = offsetIn(before.length);
  return { rawValue, selection: { start, end: isRange ? offsetIn(before.length + selected.length) : start } };
}

function print(state: DialerInputState | undefined): string {
  if (!state) return "refused";
  const before = displayOf(state)
    .slice(0, state.selection.end)
    .replace(/[^0-9+*#]/g, "");
  return `${before}|${state.rawValue.slice(before.length)}`;
}

const FULL = "+4420794603210";

describe("an edit of the dialled number", () => {
  it.each<[string, string, DialerEdit, string]>([
    ["puts a key at the cursor", "20|55", append("2"), "202|55"],
    ["keeps a leading plus in front", "|+44", append("1"), "+1|44"],
    ["lets a second plus in", "|+44", append("+"), "+|+44"],
    ["replaces the selection", "2|02|5", append("9"), "29|5"],
    ["refuses a key when full", `${FULL}|`, append("1"), "refused"],
    ["refuses a key when full, over a selection too", "+442079|460|3210", append("1"), "refused"],
    ["pastes what can be dialled", "|", insert("212.555.0143"), "2125550143|"],
    ["pastes no extension", "|", insert("347-5143 x212"), "3475143|"],
    ["pastes no spoken extension", "|", insert("(212) 555-0143, ext. 7"), "2125550143|"],
    ["pastes no extension of a link", "|", insert("tel:+12125550143;ext=212"), "+12125550143|"],
    ["pastes over a selection in a full number", "+442079|460|3210", insert("1 2 3"), "+442079123|3210"],
    ["never cuts what is pasted", "2125550143|", insert("+442079460321"), "refused"],
    ["pastes nothing from words", "202|5", insert("hello"), "202|5"],
    ["never cuts a picked number", "202|", replaceWith("+123456789012345"), "refused"],
    ["deletes before the cursor", "202|5550143", deleteLast(), "20|5550143"],
    ["deletes the selection", "2|02|5550143", deleteLast(), "2|5550143"],
    ["deletes nothing before the start", "|202", deleteLast(), "|202"],
    [
      "deletes at the end while no cursor is seen",
      "|202",
      deleteLast({ deleteFromEndWhenCollapsedAtStart: true }),
      "20|",
    ],
    ["follows typing at the end", "202555|", changeText("202-5557"), "2025557|"],
    ["follows typing in the middle", "202|5550143", changeText("(2029) 555-0143"), "2029|5550143"],
    ["keeps a number that is pasted over itself", "2025550143|", changeText("(202)555-0143"), "2025550143|"],
    ["deletes the digit before a separator", "+1202|", changeText("+1 (202"), "+120|"],
    ["loses no digit to one typed too many", "+44|20794603210", changeText("+449 20 7946 03210"), "refused"],
  ])("%s", (_what, before, edit, after) => {
    expect(print(edit(parse(before)))).toBe(after);
  });
});
