import type { ServiceProvider } from "#/src/api/types";
import { normalizeUrl } from "#/src/features/contacts";
import { normalizeComparablePhoneNumber } from "#/src/foundation/phone-numbers/phone-number";

type Lookup = ReadonlyMap<string, string>;

/** What the service directory knows about each number. The keys are numbers in their comparable form. */
export interface ServiceProviderLookups {
  names: Lookup;
  locations: Lookup;
  logoUrls: Lookup;
  logoBackgrounds: Lookup;
}

/** If several providers have the same number, the first one that has a field decides it. */
export function buildServiceProviderLookups(providers: readonly ServiceProvider[]): ServiceProviderLookups {
  const lookups = {
    names: new Map<string, string>(),
    locations: new Map<string, string>(),
    logoUrls: new Map<string, string>(),
    logoBackgrounds: new Map<string, string>(),
  };
  for (const { name, phone_numbers, logo, logo_background_color } of providers) {
    const logoUrl = normalizeUrl(logo?.url);
    for (const { number, location } of phone_numbers) {
      const key = normalizeComparablePhoneNumber(number);
      if (!key) continue;
      const add = (lookup: Map<string, string>, value: string | undefined) => {
        if (value && !lookup.has(key)) lookup.set(key, value);
      };
      add(lookups.names, name);
      add(lookups.locations, location);
      add(lookups.logoUrls, logoUrl);
      add(lookups.logoBackgrounds, logo_background_color);
    }
  }
  return lookups;
}
