import { expect, it } from "vitest";
import { isDebugLocationOverrideSelected, resolveDebugLocationOverride } from "./debug-location";

it.each([
  [{ mockLocation: "NYC" }, { latitude: 40.741848, longitude: -73.989191, countryCode: "US" }],
  [{ mockLocation: "TLV" }, { latitude: 32.064686, longitude: 34.785529, countryCode: "IL" }],
  [custom(" 51.5 ", "-0.12"), { latitude: 51.5, longitude: -0.12 }],
  [custom("90", "12abc"), { latitude: 90, longitude: 12 }],
  [custom("91", "0"), null],
  [custom("abc", ""), null],
])("puts the phone where %j says", (overrides, position) => {
  expect(isDebugLocationOverrideSelected(overrides)).toBe(true);
  expect(resolveDebugLocationOverride(overrides)).toEqual(position);
});

it.each([{}, { mockLocation: "Off" }, { mockLocation: "Paris" }, { mockLocation: 1 }])(
  "leaves the phone where it is for %j",
  (overrides) => expect(isDebugLocationOverrideSelected(overrides)).toBe(false),
);

function custom(customLatitude: string, customLongitude: string) {
  return { mockLocation: "Custom", customLatitude, customLongitude };
}
