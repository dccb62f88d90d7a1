/*
 * Converts a Google place, whose address is a list of typed components, into the flat
 * AddressCandidate of the lookup. Parts that the place lacks stay undefined, but the country falls
 * back to the caller's and the apartment to a blank text.
 */
import { hasText, normalizeCountryCode } from "../lookup/candidate";
import type { AddressCandidate } from "../lookup/types";
import type { GooglePlace } from "./requests";

/**
 * In order of preference: a later type counts only if the place has none of the earlier ones.
 */
const CITY_TYPES = [
  "locality",
  "sublocality_level_1",
  "sublocality",
  "postal_town",
  "administrative_area_level_3",
  "neighborhood",
];

const componentOf = ({ address_components }: GooglePlace, type: string) =>
  address_components.find(({ types }) => types.includes(type));

export const getPlaceCountry = (place: GooglePlace) => componentOf(place, "country")?.short_name;

function cityOf(place: GooglePlace, country: string | undefined): string | undefined {
  const longName = (type: string) => componentOf(place, type)?.long_name;
  // With state "NY" and locality "New York", a borough "Brooklyn" becomes the city; "Loop" in
  // Chicago is ignored.
  const borough = longName("sublocality_level_1");
  const state = componentOf(place, "administrative_area_level_1")?.short_name;
  // New York's dispatchers go by the borough.
  if (country === "US" && state === "NY" && longName("locality") === "New York" && hasText(borough)) {
    return borough;
  }
  return CITY_TYPES.map(longName).find((name) => name !== undefined);
}

export function mapGoogleAddressResult(
  place: GooglePlace,
  { countryCode }: { countryCode?: string } = {},
): AddressCandidate {
  // After this fallback an unknown country looks like the selected one, so scope checks need the
  // place itself.
  const country = getPlaceCountry(place) ?? normalizeCountryCode(countryCode);
  return {
    formatted: place.formatted_address,
    streetNumber: componentOf(place, "street_number")?.long_name,
    streetName: componentOf(place, "route")?.long_name,
    city: cityOf(place, country),
    state: componentOf(place, "administrative_area_level_1")?.short_name,
    zip: componentOf(place, "postal_code")?.long_name,
    country,
    latitude: place.geometry?.location?.lat,
    longitude: place.geometry?.location?.lng,
    apt: componentOf(place, "subpremise")?.long_name ?? "",
  };
}
