import { hasText, isCompleteAddress, isStreetNumberRecoverableAddress, joinTexts } from "../lookup/candidate";
import type { AddressCandidate, AddressSuggestion } from "../lookup/types";
import { mapGoogleAddressResult } from "./address-of-place";
import type { GooglePlace } from "./requests";

export interface NearbySuggestion extends AddressSuggestion {
  address: AddressCandidate;
}

/** "USA" where the address ends in a country's name, the code where it ends in the postal code. */
function countryTextOf({ country, zip }: AddressCandidate, lastPart: string | undefined) {
  const endsInZip = hasText(lastPart) && hasText(zip) && lastPart.includes(zip);
  return !hasText(lastPart) || endsInZip ? country : lastPart;
}

export function toReverseGeocodeSuggestion(place: GooglePlace, countryCode?: string): NearbySuggestion {
  const address = mapGoogleAddressResult(place, { countryCode });
  const { formatted = "", streetNumber, streetName, city, state } = address;
  const [first, ...rest] = formatted.split(",").map((part) => part.trim());
  return {
    placeId: place.place_id ?? formatted,
    mainText: joinTexts([streetNumber, streetName], " ") || first || formatted,
    secondaryText: joinTexts([city, state, countryTextOf(address, rest.at(-1))], ", ") || rest.join(", "),
    address,
  };
}

/** Complete addresses first, then those that only lack their number; all others are left out. */
export function rankNearbySuggestions(suggestions: NearbySuggestion[]): NearbySuggestion[] {
  const complete = suggestions.filter(({ address }) => isCompleteAddress(address));
  const withoutNumber = suggestions.filter(
    ({ address }) => isStreetNumberRecoverableAddress(address) && hasText(address.zip),
  );
  return [...complete, ...withoutNumber];
}
