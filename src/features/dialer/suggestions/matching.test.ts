import { expect, it } from "vitest";
import {
  computeHighlightMatchRange,
  getNationalDigits,
  getTypedDigits,
  suggestionMatchesInput,
} from "./matching";

const contact = (e164Number: string, formattedNumber: string, phoneNumber = formattedNumber) => ({
  contact: { id: "1", displayName: "Robin" },
  e164Number,
  formattedNumber,
  phoneNumber,
});

const WASHINGTON = contact("+12025550143", "(202) 555-0143");
const WASHINGTON_ABROAD = contact("+12025550143", "+1 202-555-0143");
const LONDON = contact("+442079460321", "+44 20 7946 0321");
const LONDON_AT_HOME = contact("+442079460321", "020 7946 0321", "+442079460321");

it.each([
  ["202", "202", WASHINGTON],
  ["+1202", "202", WASHINGTON],
  ["2025550143", undefined, WASHINGTON],
  ["202", "202", WASHINGTON_ABROAD],
  ["0143", undefined, WASHINGTON],
  ["207946", "207946", LONDON],
  ["2079460321", undefined, LONDON],
  // Typed "44", which the national form writes as its first "0".
  ["+44207", "0207", LONDON_AT_HOME],
])("for %s typed, marks %s in the offered number", (rawValue, marked, suggestion) => {
  const typed = getTypedDigits(rawValue, "US");
  expect(suggestionMatchesInput(suggestion, typed)).toBe(marked !== undefined);
  if (marked === undefined) return;
  const { start, end } = computeHighlightMatchRange(suggestion, typed);
  expect(suggestion.formattedNumber.replace(/\D/g, "").slice(start, end)).toBe(marked);
});

it.each([
  ["+15", "1", "5"],
  ["+4420", "44", "20"],
  ["+15", null, "5"],
  ["202", "1", "202"],
])("knows the digits of %s after its calling code %s", (rawValue, callingCode, digits) => {
  expect(getNationalDigits(rawValue, "US", callingCode)).toBe(digits);
});
