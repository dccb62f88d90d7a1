/*
 * Answers the lookup's questions about addresses from Google's place and geocoding requests. Each
 * function sends its request, sorts the places by whether they lie in the selected country, and
 * maps the rest to the lookup's own types. Places whose country is unknown are tolerated, but rank
 * behind those known to match. Blank text is answered without a request.
 */
import { isCompleteAddress, isStreetNumberRecoverableAddress } from "../lookup/candidate";
import type { AddressCandidate, AddressSuggestion } from "../lookup/types";
import { mapGoogleAddressResult } from "./address-of-place";
import {
  AddressOutsideSelectedCountryError,
  getCountryScope,
  getCountryScopedResults,
} from "./country-scope";
import {
  type NearbySuggestion,
  rankNearbySuggestions,
  toReverseGeocodeSuggestion,
} from "./nearby-suggestion";
import {
  type GooglePlace,
  requestGeocode,
  requestPlace,
  requestPredictions,
  requestReverseGeocode,
} from "./requests";

export async function fetchSuggestions(
  input: string,
  countryCode: string,
  signal?: AbortSignal,
): Promise<AddressSuggestion[]> {
  if (!input.trim()) return [];
  const predictions = await requestPredictions(input, countryCode, signal);
  return predictions.map(({ place_id, structured_formatting, types }) => ({
    placeId: place_id,
    mainText: structured_formatting.main_text,
    secondaryText: structured_formatting.secondary_text,
    types,
  }));
}

export async function fetchAddressFromPlace(
  placeId: string,
  countryCode: string,
  signal?: AbortSignal,
): Promise<AddressCandidate> {
  const place = await requestPlace(placeId, signal);
  // Only a place known to be abroad is refused; one with an unknown country passes and is given
  // countryCode by the mapping.
  if (getCountryScope(place, countryCode) === "outside-country") {
    throw new AddressOutsideSelectedCountryError(countryCode);
  }
  return mapGoogleAddressResult(place, { countryCode });
}

export async function fetchAddressFromQuery(
  text: string,
  countryCode: string,
  signal?: AbortSignal,
): Promise<AddressCandidate | null> {
  if (!text.trim()) return null;
  const { selected, unknown } = getCountryScopedResults(
    await requestGeocode(text, countryCode, signal),
    countryCode,
  );
  // Places in the selected country go first, so each find below prefers them to places of unknown
  // country.
  const addresses = [...selected, ...unknown]
    .filter((place) => !place.partial_match)
    .map((place) => mapGoogleAddressResult(place, { countryCode }));
  // Searches the whole list for a complete address before settling for one that lacks only its
  // street number. A bare street at the top therefore loses to a house further down, and null
  // means that neither was found.
  return addresses.find(isCompleteAddress) ?? addresses.find(isStreetNumberRecoverableAddress) ?? null;
}

/**
 * Keeps the first place of each formatted address, and so the order of the service.
 */
const uniqueByFormattedAddress = (places: GooglePlace[]) =>
  places.filter(
    ({ formatted_address }, index) =>
      places.findIndex((other) => other.formatted_address === formatted_address) === index,
  );

function scopeNearbyPlaces(places: GooglePlace[], countryCode: string | undefined): GooglePlace[] {
  if (!countryCode?.trim()) return places;
  const { selected, unknown } = getCountryScopedResults(places, countryCode);
  // Unknown places stand in only when none is known to match; unlike in fetchAddressFromQuery, the
  // two groups aren't mixed.
  return selected.length > 0 ? selected : unknown;
}

/** Without a country, addresses of any are offered. */
export async function fetchAddressSuggestionsFromCoordinates(
  latitude: number,
  longitude: number,
  countryCode?: string,
  signal?: AbortSignal,
): Promise<NearbySuggestion[]> {
  // Scoping comes before the removal of repeats, so a place that is left out can't displace one
  // that counts.
  const places = scopeNearbyPlaces(await requestReverseGeocode(latitude, longitude, signal), countryCode);
  const suggestions = uniqueByFormattedAddress(places).map((place) =>
    toReverseGeocodeSuggestion(place, countryCode),
  );
  return rankNearbySuggestions(suggestions);
}

export async function fetchAddressFromCoordinates(
  latitude: number,
  longitude: number,
  countryCode?: string,
  signal?: AbortSignal,
): Promise<AddressCandidate | null> {
  const nearby = await fetchAddressSuggestionsFromCoordinates(latitude, longitude, countryCode, signal);
  // Takes the first complete address in ranked order; rows that name only a street are passed
  // over.
  return nearby.find(({ address }) => isCompleteAddress(address))?.address ?? null;
}
