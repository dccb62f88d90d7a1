/*
 * Checks the country list: lookup by exact code, the form of the dial codes, and flags that match.
 */
import { expect, it } from "vitest";
import { COUNTRIES, findCountry } from "./countries";

it("finds each country by code, with its own flag", () => {
  expect(COUNTRIES[0]?.code).toBe("US");
  for (const country of COUNTRIES) {
    expect(findCountry(country.code)).toBe(country);
    expect(country.dialCode).toMatch(/^\+\d{1,3}$/);
    // A flag is two regional indicator symbols, starting at U+1F1E6 for "A": U+1F1FA is 20
    // further, so 85, "U".
    const letters = [...country.flag].map((symbol) => (symbol.codePointAt(0) ?? 0) - 0x1f1e6 + 65);
    expect(String.fromCharCode(...letters)).toBe(country.code);
  }
  expect(findCountry("PR")).toMatchObject({ name: "Puerto Rico", dialCode: "+1" });
  expect(findCountry("pr")).toBeUndefined();
});
