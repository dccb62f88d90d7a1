/*
 * Supplies the wording that the address lookup uses for its errors, its hint and its support
 * message. Most entries are finished texts, while two are functions, as they depend on the country
 * or on what was typed.
 */
import { useLingui } from "@lingui/react/macro";
import type { AddressLookupMessages } from "#/src/features/address";

export function useHomeAddressMessages(): AddressLookupMessages {
  const { t } = useLingui();
  /** Incomplete, since the feedback card ends the sentence with the link "try again." */
  const connectionFailed = t`Please check your connection and`;
  // Punctuation matters here: composeFeedback can split a text at its first period followed by a
  // space. "Location permission was denied." then becomes the title, and the rest continues into
  // the support link.
  return {
    autocompleteFailed: connectionFailed,
    currentLocationFailed: connectionFailed,
    networkLookupFailed: connectionFailed,
    placeDetailsFailed: connectionFailed,
    currentLocationApproximate: t`Your phone shares only an approximate location. Allow the precise one, or type your address.`,
    currentLocationDenied: t`Location permission was denied. Type your address to continue.`,
    currentLocationNoAddress: t`Couldn't find an address for your current location. Type it manually.`,
    currentLocationUnavailable: t`Couldn't determine your current location. Type your address to continue.`,
    manualUnverified: t`We couldn't verify this address. Add a house number, select a full street address from the suggestions, or try another address.`,
    partialAddressHint: t`Add the street number for this address to continue.`,
    selectionUnverified: t`Couldn't verify that address. Type it manually or try another result.`,
    streetNumberRequired: t`Enter a street number to verify this address.`,
    streetNumberUnverified: t`We couldn't verify that street number. Check the number or search for the full address again.`,
    getOutsideSelectedCountryError(countryCode) {
      // Shown in capitals, so "ca" reads as "CA" in the sentence.
      const selectedCountry = countryCode.toUpperCase();
      return t`That address is outside your selected country. Enter an address in ${selectedCountry} to continue.`;
    },
    // An empty address gives the sentence without the colon, so the message never ends in a
    // dangling ": ".
    getSupportMessage: (addressText) =>
      addressText
        ? t`I need help finding or verifying my home address: ${addressText}`
        : t`I need help finding or verifying my home address.`,
  };
}
