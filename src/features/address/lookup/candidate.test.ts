/*
 * Checks the pure address rules with plain values, without a provider or a store. The tables cover
 * how an address is judged against the selected country, what passes as a house number, when two
 * numbers mean one house, and how texts are built from parts. The later cases vary one complete
 * address, so a changed result comes from the field that the case overrides.
 */
import { expect, it } from "vitest";
import {
  classifyAddressCandidate,
  completeAddressWithUserStreetNumber,
  formatSelectedStreetDisplay,
  isSameStreetNumberCandidate,
  normalizeStreetNumberCandidate,
} from "./candidate";
import type { AddressCandidate } from "./types";

const COMPLETE: AddressCandidate = {
  formatted: "12 Main St, Springfield, IL 62701, USA",
  streetNumber: "12",
  streetName: "Main St",
  city: "Springfield",
  state: "IL",
  zip: "62701",
  country: "US",
  latitude: 39.8,
  longitude: -89.6,
};

// The row with only a country "CA" shows that the country is judged before missing parts. " us"
// matches "US", because codes are trimmed and put in upper case.
it.each<[string, AddressCandidate | null, string, string]>([
  ["nothing", null, "US", "unverified"],
  ["everything known", { ...COMPLETE, country: " us" }, "US", "complete"],
  ["no country", { ...COMPLETE, country: undefined }, "US", "unverified"],
  ["another country, even incomplete", { country: "CA" }, "US", "outside-country"],
  ["a country where none is selected", COMPLETE, " ", "outside-country"],
  ["no number", { ...COMPLETE, streetNumber: " " }, "US", "needs-street-number"],
  [
    "neither number nor postal code",
    { ...COMPLETE, streetNumber: "", zip: undefined },
    "US",
    "needs-street-number",
  ],
  ["no postal code", { ...COMPLETE, zip: undefined }, "US", "unverified"],
  ["no place on the map", { ...COMPLETE, latitude: Number.NaN }, "US", "unverified"],
])("judges an address with %s", (_what, address, selected, status) => {
  expect(classifyAddressCandidate(address, selected).status).toBe(status);
});

// Trimming comes before the check for line breaks, so "12\n" passes and "1\n2" doesn't. Twenty
// characters are the last length that passes.
it.each([
  ["  12  ", "12"],
  ["12\n", "12"],
  ["1\n2", undefined],
  ["Twelve", undefined],
  ["   ", undefined],
  ["1".repeat(20), "1".repeat(20)],
  ["1".repeat(21), undefined],
])("takes %j as the house number %j", (typed, number) => {
  expect(normalizeStreetNumberCandidate(typed)).toBe(number);
});

it("knows one house by two spellings, and no house by none", () => {
  expect(isSameStreetNumberCandidate(" 12 b", "12B")).toBe(true);
  expect(isSameStreetNumberCandidate("12", undefined)).toBe(false);
  // Neither text has a digit, so equal spelling isn't enough.
  expect(isSameStreetNumberCandidate("abc", "abc")).toBe(false);
});

it("completes a street with the typed number where the postal code is known", () => {
  const street = { ...COMPLETE, streetNumber: undefined, formatted: "Main St" };
  expect(completeAddressWithUserStreetNumber(street, " 14 ")).toEqual({
    ...COMPLETE,
    streetNumber: "14",
    formatted: "14 Main St, Springfield, IL 62701, US",
  });
  // A typed number can't make up for a missing postal code.
  expect(completeAddressWithUserStreetNumber({ ...street, zip: "" }, "14")).toBeUndefined();
  // An address that has its number already isn't changed to another one.
  expect(completeAddressWithUserStreetNumber(COMPLETE, "14")).toBeUndefined();
});

it.each<[AddressCandidate, string]>([
  [COMPLETE, "12 Main St, Springfield, IL"],
  [{ streetName: "Main St" }, "Main St"],
  [{ formatted: "Somewhere", city: "Springfield" }, "Somewhere"],
  [{}, ""],
])("shows a chosen street shortly", (address, text) => {
  expect(formatSelectedStreetDisplay(address)).toBe(text);
});
