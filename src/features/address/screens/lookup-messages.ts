/*
 * Builds the translated texts for the outcomes of an address lookup. Most are fixed sentences; two
 * are functions, because their wording depends on a country code or on the typed address. The
 * translator comes from a hook, so this has to be called while rendering, under the Lingui
 * provider.
 */
import { useLingui } from "@lingui/react/macro";
import type { AddressLookupMessages } from "../lookup/options";

/** What both screens of the emergency address say about a search. */
export function useEmergencyAddressMessages(): AddressLookupMessages {
  const { t } = useLingui();
  return {
    autocompleteFailed: t`Couldn't load suggestions. Type your address and continue.`,
    currentLocationApproximate: t`Your phone shares only an approximate location. Allow the precise one, or type your address.`,
    currentLocationDenied: t`Location permission was denied. Type your address to continue.`,
    currentLocationFailed: t`Couldn't use your current location. Type your address to continue.`,
    currentLocationNoAddress: t`Couldn't find an address for your current location. Type it manually.`,
    currentLocationUnavailable: t`Couldn't determine your current location. Type your address to continue.`,
    manualUnverified: t`We couldn't verify this address. Try another address.`,
    partialAddressHint: t`Add the street number for this address to continue.`,
    placeDetailsFailed: t`Couldn't load address details. Try selecting again or type it manually.`,
    selectionUnverified: t`Couldn't verify that address. Type it manually or try another result.`,
    streetNumberRequired: t`Enter a street number to verify this address.`,
    streetNumberUnverified: t`We couldn't verify that street number. Check the number or search for the full address again.`,
    // The code is put in upper case before it enters the sentence: "us" gives "That address is
    // outside US."
    getOutsideSelectedCountryError(countryCode) {
      const selectedCountryCode = countryCode.toUpperCase();
      return t`That address is outside ${selectedCountryCode}. Enter an address in ${selectedCountryCode} to continue.`;
    },
    getSupportMessage: (addressText) =>
      addressText
        ? t`I need help finding or verifying my emergency address: ${addressText}`
        : t`I need help finding or verifying my emergency address.`,
  };
}
