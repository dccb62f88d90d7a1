import { normalizeCountryCode } from "../lookup/candidate";
import { getPlaceCountry } from "./address-of-place";
import type { GooglePlace } from "./requests";

type CountryScope = "selected-country" | "unknown-country" | "outside-country";

/** Known by its name: sources of addresses other than this one may raise it, too. */
export class AddressOutsideSelectedCountryError extends Error {
  override readonly name = "AddressOutsideSelectedCountryError";

  constructor(countryCode: string) {
    super(`Address is outside the selected country: ${countryCode.toUpperCase()}`);
  }
}

export function getCountryScope(place: GooglePlace, selectedCountry: string): CountryScope {
  const country = normalizeCountryCode(getPlaceCountry(place));
  if (country === undefined) return "unknown-country";
  return country === normalizeCountryCode(selectedCountry) ? "selected-country" : "outside-country";
}

/**
 * The places in the selected country, and separately those without a country. Throws where none is in the selected
 * country and some are in others.
 */
export function getCountryScopedResults(places: GooglePlace[], selectedCountry: string) {
  const within = (scope: CountryScope) =>
    places.filter((place) => getCountryScope(place, selectedCountry) === scope);
  const selected = within("selected-country");
  if (selected.length === 0 && within("outside-country").length > 0) {
    throw new AddressOutsideSelectedCountryError(selectedCountry);
  }
  return { selected, unknown: within("unknown-country") };
}
