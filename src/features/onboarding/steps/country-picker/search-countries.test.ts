import { expect, it } from "vitest";
import { COUNTRIES } from "#/src/foundation/phone-numbers/countries";
import { searchCountries } from "./search-countries";

const names = (text: string) => searchCountries(text).map(({ name }) => name);

it("finds countries by name, dial code and code, in the table's order", () => {
  expect(searchCountries("")).toEqual(COUNTRIES);
  expect(names("+1")).toEqual([
    "United States",
    "Canada",
    "Dominican Republic",
    "Puerto Rico",
    "Jamaica",
    "Trinidad and Tobago",
  ]);
  expect(names("us")).toEqual(expect.arrayContaining(["United States", "Australia"]));
  expect(names("DE")).toEqual(expect.arrayContaining(["Germany", "Sweden"]));
  expect(names("new z")).toEqual(["New Zealand"]);
  expect(names("canada ")).toEqual([]);
});
