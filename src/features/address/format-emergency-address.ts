import type { UserAddress } from "#/src/api/types";
import { joinTexts } from "./lookup/candidate";
import type { AddressCandidate } from "./lookup/types";

interface FormatOptions {
  includeApt?: boolean;
  includeCountry?: boolean;
  separator?: string;
  zipSeparator?: string;
}

const SAYS_WHAT_IT_IS = /^((apt|unit|suite|ste)\.?\s|#)/i;

const isStored = (address: UserAddress | AddressCandidate): address is UserAddress =>
  "formatted_address" in address;

const toCandidate = (address: UserAddress): AddressCandidate => ({
  ...address,
  formatted: address.formatted_address,
  streetNumber: address.house_number,
  streetName: address.street_name,
  zip: address.zip_code,
});

function formatApt(apt: string | null | undefined): string {
  const text = apt?.trim().replace(/\s+/g, " ");
  if (!text) return "";
  return SAYS_WHAT_IT_IS.test(text) ? text : `Apt ${text}`;
}

/** An address as people read it, whether the account has it or a search found it. */
export function formatEmergencyAddress(
  address: UserAddress | AddressCandidate | null | undefined,
  { includeApt = true, includeCountry = false, separator = ", ", zipSeparator = " " }: FormatOptions = {},
): string {
  if (!address) return "";
  const { formatted, streetNumber, streetName, apt, city, state, zip, country } = isStored(address)
    ? toCandidate(address)
    : address;
  const parts = [
    joinTexts([streetNumber, streetName], " "),
    includeApt ? formatApt(apt) : "",
    joinTexts([joinTexts([city, state], ", "), zip], zipSeparator),
    includeCountry ? country : "",
  ];
  return joinTexts(parts, separator) || (formatted ?? "");
}
