import { describe, expect, it } from "vitest";
import {
  formatAsYouType,
  formatE164,
  formatForDisplay,
  formatInternational,
  formatNational,
  getCountryCode,
  getRegionCode,
  isValid,
} from "./phone-numbers";

describe("reading a number", () => {
  it.each([
    ["(212) 555-0100", "US", "+12125550100"],
    ["1-212-555-0100", "US", "+12125550100"],
    ["+1 212.555.0100", "GB", "+12125550100"],
    ["212 555 0100", "MX", "+522125550100"],
    ["+44 20 7946 0000", "US", "+442079460000"],
    ["020 7946 0000", "GB", "+442079460000"],
    ["2125550100", "", "+12125550100"],
    ["anonymous", "US", null],
    ["", "US", null],
    ["7c9e6679-7425-40de-944b-e07fc1f90ae7", "US", null],
  ])("reads %j in %j as %j", (number, region, e164) => {
    expect(formatE164(number, region)).toBe(e164);
  });

  it("tells the regions of one calling code apart", () => {
    expect(getRegionCode("+17872345678", "US")).toBe("PR");
    expect(getRegionCode("+12125550100", "PR")).toBe("US");
    expect(getRegionCode("+14165550100", "US")).toBe("CA");
    expect(getRegionCode("anonymous", "US")).toBeNull();
  });

  it.each([
    ["+44", "US", "44"],
    ["+4420", "US", "44"],
    ["+1917", "GB", "1"],
    ["917", "US", "1"],
  ])("finds the calling code of the unfinished %j", (number, region, code) => {
    expect(getCountryCode(number, region)).toBe(code);
  });

  it.each([
    ["2125550100", "US", true],
    ["988", "US", true],
    ["988", "GB", false],
    ["5551234567", "US", false],
    ["212555", "US", false],
    ["", "US", false],
  ])("judges %j in %j: %j", (number, region, valid) => {
    expect(isValid(number, region)).toBe(valid);
  });
});

describe("writing a number", () => {
  it("writes the national and the international form, and leaves alone what is no number", () => {
    expect(formatNational("+12125550100", "US")).toBe("(212) 555-0100");
    expect(formatInternational("2125550100", "US")).toBe("+1 212 555 0100");
    expect(formatNational("anonymous", "US")).toBe("anonymous");
  });

  it("shows the calling code of foreign numbers alone", () => {
    expect(formatForDisplay("+12125550100", "US")).toBe("(212) 555-0100");
    expect(formatForDisplay("+12125550100", "PR")).toBe("(212) 555-0100");
    expect(formatForDisplay("+442079460000", "US")).toBe("+44 20 7946 0000");
  });

  it.each(["9", "9175", "9175550100", "+1917555", "+", "*67", "#31#2125550100", "91755501001234", "12*3"])(
    "keeps every dialable character of %j while it is typed",
    (typed) => {
      expect(formatAsYouType(typed, "US").replace(/[^\d+*#]/g, "")).toBe(typed);
    },
  );

  it("groups the digits while they are typed", () => {
    expect(formatAsYouType("9175550", "US")).toBe("(917) 555-0");
    expect(formatAsYouType("911", "US")).toBe("911");
  });
});
