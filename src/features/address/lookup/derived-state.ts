/*
 * Works out, from the stored state and a few options, what can be shown and whether Continue may
 * run. The address is classified once, and that result decides between the complete, partial and
 * free-text cases. Nothing is stored or changed here, so a caller holding an older result must ask
 * again to see later changes.
 */
import {
  classifyAddressCandidate,
  hasText,
  isValidStreetNumberCandidate,
  joinWithLocality,
} from "./candidate";
import type { AddressLookupOptions } from "./options";
import type { AddressLookupState } from "./state";
import type { AddressCandidate } from "./types";

/** Shorter texts aren't looked up. Counted in UTF-16 units, without the spaces around the text. */
const ADDRESS_LOOKUP_MIN_MANUAL_ADDRESS_LENGTH = 5;

/** What screens and Continue read off the state; worked out anew each time. */
export interface AddressLookupDerivedState {
  /** Only the house number is missing. */
  hasPartialResolvedAddress: boolean;
  /**
   * A partial address needs a usable house number, however long the typed text is. Otherwise a
   * complete address or five characters will do: "12 Ma" passes, "12 M" doesn't.
   */
  valid: boolean;
  ctaBusy: boolean;
  /**
   * True for a complete address, and also for an apartment left over when street text and address
   * are gone and the street field has no focus.
   */
  showApt: boolean;
  partialAddressHint: string | null;
  /**
   * Shares its source with inlineSubmitError: one submit error goes to either field, depending on
   * whether the address is partial, so it isn't shown twice.
   */
  streetNumberRecoveryError: string | null;
  inlineSubmitError: string | null;
  partialAddressSummary: string;
  /**
   * True if either the lookup error or the submit error is of this kind.
   */
  hasOutsideSelectedCountryFeedback: boolean;
  hasSuggestions: boolean;
  /**
   * Network and outside-country lookup errors don't offer support by themselves; a submit error
   * does so through its own flag.
   */
  showSupportCta: boolean;
}

const getPartialAddressSummary = (address: AddressCandidate): string =>
  joinWithLocality(address.streetName, address);

export function getDerivedState(
  state: AddressLookupState,
  options: Pick<AddressLookupOptions, "countryCode" | "submitPending"> & {
    messages: Pick<AddressLookupOptions["messages"], "partialAddressHint">;
  },
): AddressLookupDerivedState {
  const { resolvedAddress, submitError, error, errorKind } = state;
  const { status } = classifyAddressCandidate(resolvedAddress, options.countryCode);
  const isComplete = status === "complete";
  const isPartial = status === "needs-street-number";
  const query = state.query.trim();
  const isAptLeftOver = hasText(state.apt) && !query && !resolvedAddress && !state.streetInputFocused;
  const isErrorForSupport = !!error && errorKind !== "network" && errorKind !== "outside-country";
  return {
    hasPartialResolvedAddress: isPartial,
    valid:
      isComplete ||
      (isPartial && isValidStreetNumberCandidate(state.streetNumber)) ||
      (!isPartial && query.length >= ADDRESS_LOOKUP_MIN_MANUAL_ADDRESS_LENGTH),
    ctaBusy: options.submitPending || state.resolvingManualAddress || state.resolvingPlaceDetails,
    showApt: isComplete || isAptLeftOver,
    partialAddressHint: isPartial ? options.messages.partialAddressHint : null,
    streetNumberRecoveryError: isPartial ? submitError : null,
    inlineSubmitError: isPartial ? null : submitError,
    partialAddressSummary: resolvedAddress ? getPartialAddressSummary(resolvedAddress) : "",
    hasOutsideSelectedCountryFeedback: [errorKind, state.submitErrorKind].includes("outside-country"),
    hasSuggestions: state.suggestionState.suggestions.length > 0,
    showSupportCta: isErrorForSupport || state.submitErrorShowsSupport,
  };
}
