/*
 * Checks the text handling of the dialer: showing a raw number with separators, reducing text to
 * what can be dialled, and carrying a selection between both forms. One test makes the phone's
 * formatter throw; the spy is taken away after each test.
 */
import { afterEach, expect, it, vi } from "vitest";
import { MavuContactsModule } from "#/src/platform/contacts";
import {
  clampSelection,
  displaySelectionAfterRawOffset,
  displaySelectionToRawSelection,
  formatDialedInput,
  normalizeDialedInput,
} from "./dialed-number";

afterEach(() => vi.restoreAllMocks());

it.each([
  ["", ""],
  ["+", "+"],
  ["+1", "+1"],
  ["+12", "+1 (2)"],
  ["+12025", "+1 (202) 5"],
  ["+12025550143", "+1 (202) 555-0143"],
  ["2025550143", "(202) 555-0143"],
  ["+442079460321", "+44 20 7946 0321"],
  ["1+202", "1+202"],
  ["++1202", "++1202"],
  ["*67202", "*67202"],
  ["202#", "202#"],
])("shows %j as %j", (rawValue, shown) => {
  expect(formatDialedInput(rawValue, "US")).toBe(shown);
});

it("shows what was typed when the phone can't format it", () => {
  vi.spyOn(MavuContactsModule, "formatAsYouType").mockImplementation(() => {
    throw new Error("no formatter");
  });
  expect(formatDialedInput("5550143", "US")).toBe("5550143");
  // A "+1" number gets its separators from its digits alone, so it is still formatted when the
  // phone's formatter fails.
  expect(formatDialedInput("+1202", "US")).toBe("+1 (202)");
});

it.each([
  ["(202) 555-0143", "2025550143"],
  ["1-800-FLOWERS 2", "18002"],
  ["+44 (0)20*#", "+44020*#"],
  ["call me", ""],
  ["٢٠٢", ""],
])("takes from %j what can be dialled", (text, rawValue) => {
  expect(normalizeDialedInput(text)).toBe(rawValue);
});

it("carries a cursor between the number and its formatted text", () => {
  // The 9 is limited to the length 5, then the two ends are put in ascending order.
  expect(clampSelection({ start: 9, end: 2 }, 5)).toEqual({ start: 2, end: 5 });
  // "+1 (202) " and "+1 (202" hold the same five dialable characters.
  expect(displaySelectionToRawSelection("+1 (202) 5", { start: 9, end: 7 })).toEqual({ start: 5, end: 5 });
  // The fifth dialable character is the last 2 of the area code; the cursor stops right behind it,
  // before the bracket.
  expect(displaySelectionAfterRawOffset("+12025", 5).end).toBe("+1 (202".length);
  // Here five is the whole raw length, so the cursor goes to the very end, behind the bracket.
  expect(displaySelectionAfterRawOffset("+1202", 5).end).toBe("+1 (202)".length);
  expect(displaySelectionAfterRawOffset("", 3)).toEqual({ start: 0, end: 0 });
});
