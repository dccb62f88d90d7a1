/** An address as the lookup finds it. A field that is missing and one that is blank mean the same. */
export interface AddressCandidate {
  formatted?: string;
  streetNumber?: string;
  streetName?: string;
  city?: string;
  state?: string;
  zip?: string;
  /** ISO 3166-1 alpha-2. */
  country?: string;
  latitude?: number;
  longitude?: number;
  apt?: string;
}

export interface AddressSuggestion {
  placeId: string;
  mainText: string;
  secondaryText: string;
  types?: string[];
  /** Only on suggestions near a position; for all others the address must be fetched. */
  address?: AddressCandidate;
}
