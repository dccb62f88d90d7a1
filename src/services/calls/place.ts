import type { RecentCall } from "#/src/api/types";
import { findCountry } from "#/src/foundation/phone-numbers/countries";
import { ownRegion } from "#/src/foundation/phone-numbers/phone-number";
import { MavuContactsModule } from "#/src/platform/contacts";

/** The phone's engine knows no names of countries. */
export function getCountryNameFromPhoneNumber(phoneNumber: string, fallback: string): string {
  const region = MavuContactsModule.getRegionCode(phoneNumber, ownRegion());
  return region ? (findCountry(region)?.name ?? region) : fallback;
}

/** The backend shouts the names of cities. */
const recase = (city: string): string =>
  city.replace(/\w\S*/g, (word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase());

/** Where the other side of a call was, as far as the backend knows. */
export function getCallPlace(call: RecentCall, getCountryName: () => string): string | undefined {
  const { other_side_city: city, other_side_state: state, other_side_country: country } = call;
  if (city) return [recase(city), state || country].filter(Boolean).join(", ");
  return state ? `${state}, ${getCountryName()}` : undefined;
}
