/*
 * Checks how phone numbers are compared, normalised and shown. Comparing works on digits alone,
 * while normalising and showing ask the contacts module and keep the given text when it has no
 * answer or throws. Spies are removed before each test, so a faked formatter doesn't reach the
 * next one.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { MavuContactsModule } from "#/src/platform/contacts";
import {
  formatForDisplay,
  formatPhoneNumber,
  normalizeComparablePhoneNumber,
  normalizePhoneNumberE164,
  phoneNumbersMatch,
  toComparablePhoneKey,
} from "./phone-number";

beforeEach(() => void vi.restoreAllMocks());

// Just eleven digits that begin with 1 lose the first: 22125550100 begins with 2 and 112125550100
// has twelve digits, so both stay whole.
test.each([
  ["+1 (212) 555-0100", "2125550100"],
  ["212.555.0100", "2125550100"],
  ["22125550100", "22125550100"],
  ["112125550100", "112125550100"],
])("%s compares as %s", (number, key) => expect(toComparablePhoneKey(number)).toBe(key));

// Numbers match when one key ends with the other, so 5550100 and even 0 match 2125550100. An empty
// key matches nothing, not even another empty one.
test.each([
  ["555 0100", "+1 212 555 0100", true],
  ["+1 212 555 0100", "0", true],
  ["555 0101", "+1 212 555 0100", false],
  ["", "", false],
  ["", "212", false],
])("%s and %s are the same line: %s", (a, b, same) => expect(phoneNumbersMatch(a, b)).toBe(same));

test("the national and the international form of a number compare equal", () => {
  expect(normalizeComparablePhoneNumber("(212) 555-0100")).toBe(
    normalizeComparablePhoneNumber("+12125550100"),
  );
  expect(normalizePhoneNumberE164("(212) 555-0100")).toBe("+12125550100");
});

test("a number the phone cannot format stays as it was typed", () => {
  const format = vi.spyOn(MavuContactsModule, "formatE164").mockReturnValue(null);
  expect(normalizePhoneNumberE164("6-1-1")).toBe("6-1-1");
  // The typed text comes back from the failed normalising, and the key then keeps its digits only.
  expect(normalizeComparablePhoneNumber("6-1-1")).toBe("611");
  format.mockImplementation(() => {
    throw new Error("no region");
  });
  const onNativeFormatError = vi.fn();
  expect(normalizePhoneNumberE164("6-1-1")).toBe("6-1-1");
  expect(normalizeComparablePhoneNumber("6-1-1", { onNativeFormatError })).toBe("611");
  // The error goes to the callback, while the caller still gets a usable key.
  expect(onNativeFormatError).toHaveBeenCalledWith(new Error("no region"));
});

// The two forms part ways for a number from abroad: a reader in the US sees +44 20 7946 0000 on
// screen, but 020 7946 0000 in the national form. For an empty number, only the national form puts
// words in its place.
test.each([
  ["+12125550100", "US", "(212) 555-0100", "(212) 555-0100"],
  ["+14165550188", "US", "(416) 555-0188", "(416) 555-0188"],
  ["+442079460000", "GB", "020 7946 0000", "020 7946 0000"],
  ["+442079460000", "US", "+44 20 7946 0000", "020 7946 0000"],
  ["+523122123456", "US", "+52 312 212 3456", "312 212 3456"],
  ["anonymous", "US", "anonymous", "anonymous"],
  ["", "US", "", "Unknown phone"],
])("%s is shown to a reader in %s as %s, in a notification as %s", (number, region, shown, national) => {
  expect(formatForDisplay(number, region)).toBe(shown);
  expect(formatPhoneNumber(number, region)).toBe(national);
});
