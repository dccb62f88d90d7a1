import { expect, it } from "vitest";
import type { CarrierInfo } from "#/src/api/types";
import { createCarrier } from "./carrier";
import {
  findCarrierOptionByUserCarrierInfo,
  getFeaturedCallForwardingCarrierOptions,
  getSearchCallForwardingCarrierOptions,
  SEARCH_CALL_FORWARDING_CARRIER_OPTIONS,
} from "./carrier-options";
import { CALL_FORWARDING_CARRIERS } from "./carrier-table";

const names = (options: { name: string }[]) => options.map(({ name }) => name).join(", ");

it("offers each country's carriers, the likeliest first", () => {
  expect(CALL_FORWARDING_CARRIERS).toHaveLength(40);
  expect(names(getFeaturedCallForwardingCarrierOptions(" US "))).toBe(
    "Verizon, AT&T, T-Mobile, Metro, Boost, Cricket",
  );
  expect(names(getFeaturedCallForwardingCarrierOptions("CA"))).toBe(
    "Telus, Fido, Rogers, Freedom, Bell, Koodo",
  );
  expect(names(getSearchCallForwardingCarrierOptions("us"))).toBe(
    "Spectrum Mobile, Xfinity Mobile, Google Fi, Visible, AT&T, Boost Mobile, Consumer Cellular, Cricket Wireless, Metro by T-Mobile, Mint Mobile, Sprint, Straight Talk, T-Mobile, Tracfone, U.S Cellular, U.S Mobile, Ultra Mobile, Verizon",
  );
  expect(getFeaturedCallForwardingCarrierOptions("gb")).toEqual([]);
  const ids = SEARCH_CALL_FORWARDING_CARRIER_OPTIONS.map(({ id }) => id);
  expect(new Set(ids).size).toBe(40);
  expect(ids).toContain("u-s-mobile");
});

it("has one way to reach a carrier", () => {
  const common = { name: "a", countryCode: "us", formattedName: "A" };
  const contact = (description: object) => {
    const carrier = createCarrier({ ...common, ...description });
    return [carrier.customerServiceNumber, carrier.customerServiceWebsite];
  };
  expect(contact({ customerServiceNumber: "611", customerServiceWebsite: "https://a.example" })).toEqual([
    null,
    "https://a.example",
  ]);
  expect(contact({})).toEqual(["", null]);
  const isOutOfReach = (carrier: (typeof CALL_FORWARDING_CARRIERS)[number]) =>
    !carrier.customerServiceNumber && !carrier.customerServiceWebsite;
  expect(CALL_FORWARDING_CARRIERS.filter(isOutOfReach)).toEqual([]);
});

const info = (source: string, display_name: string, id = "") => ({ source, display_name, id }) as CarrierInfo;

it.each([
  [undefined, undefined],
  [[info("device", "T-Mobile")], undefined],
  [[info("device", "Verizon"), info("user", "  Metro  by  T-Mobile ")], "metro-by-t-mobile"],
  [[info("user", "?", "tmobile"), info("user", "Verizon")], "t-mobile"],
])("finds the carrier that the user chose in %j", (carriersInfo, id) => {
  expect(findCarrierOptionByUserCarrierInfo(carriersInfo)?.id).toBe(id);
});
