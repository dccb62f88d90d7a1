import { expect, it } from "vitest";
import { offsetAfterDigits, readForeignNumber, readNationalDigits, readPhoneEdit } from "./phone-edit";

it.each([
  ["(212) 555-0123", "+1", "2125550123"],
  [" +1 212 555 0123", "+1", "2125550123"],
  ["(+1) 212 555 0123", "+1", "2125550123"],
  ["001 212 555 0123", "+1", "2125550123"],
  ["1 212 555 0123", "+1", "12125550123"],
  ["+44 20 7946 0958", "+44", "2079460958"],
  ["+44 20 7946 0958", "", "442079460958"],
])("reads %j beside %j as %s", (text, dialCode, digits) => {
  expect(readNationalDigits(text, dialCode)).toBe(digits);
});

it.each([
  ["+", { begun: "+" }],
  ["+97", { begun: "+97" }],
  ["+972 50 123 4567", { country: expect.objectContaining({ code: "IL" }), digits: "501234567" }],
  ["+44", { country: expect.objectContaining({ code: "GB" }), digits: "" }],
  ["+1 212 555 0123", undefined],
  ["(212) 555-0123", undefined],
  ["+999 1", undefined],
])("takes the country from %j in a field for the United States", (text, foreign) => {
  expect(readForeignNumber(text, "+1")).toEqual(foreign);
});

const SHOWN = "(212) 555-0123";
/** "|" marks the cursor, "[" and "]" a selection. */
it.each([
  ["a typed digit", "(212|) 555", "(2123) 555", "2123555", 4],
  ["an erased digit", "(212) 555-0|123", "(212) 555-123", "212555123", 6],
  ["a typed hyphen", "(212) 555|", "(212) 555-", "212555", 6],
  ["an erased bracket", "(212)| 555-0123", "(212 555-0123", "215550123", 2],
  ["an erased hyphen", "(212) 555-|0123", "(212) 5550123", "212550123", 5],
  ["an erased bracket with no digit before it", "(|212) 555", "212) 555", "212555", 0],
  ["the same number pasted bare", `[${SHOWN}]`, "2125550123", "2125550123", 10],
  ["the same number pasted with fewer separators", `[${SHOWN}]`, "(212)555-0123", "2125550123", 10],
  ["the same number filled in by the phone", `${SHOWN}|`, "2125550123", "2125550123", 10],
  ["another number pasted with its dial code", `[${SHOWN}]`, "+1 646 555 0100", "6465550100", 10],
  ["a cleared field", `[${SHOWN}]`, "", "", 0],
])("takes %s for what it is", (_edit, before, text, digits, cursor) => {
  const start = before.search(/[|[]/);
  const end = before.includes("]") ? before.indexOf("]") - 1 : start;
  const shown = before.replace(/[|[\]]/g, "");
  expect(readPhoneEdit({ shown, selection: { start, end }, text, dialCode: "+1" })).toEqual({
    digits,
    cursor,
  });
});

it("finds the cursor again in the formatted number", () => {
  expect([0, 3, 4, 10, 12].map((count) => offsetAfterDigits(SHOWN, count))).toEqual([0, 4, 7, 14, 14]);
});
