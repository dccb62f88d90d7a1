/*
 * Turns typed text into suggestion rows, and a chosen row into an address. The AddressLookup
 * object carries the options, the debounce timer and the running requests, and results reach the
 * state as events through its send method. A chosen row is shown first; then its own address is
 * used, or the details are fetched by place id, and the classification of that address decides
 * which event and which input focus follow. Answers and failures of an aborted request are
 * dropped.
 */
import type { AddressLookup } from "./address-lookup";
import {
  classifyAddressCandidate,
  completeAddressWithUserStreetNumber,
  normalizeStreetNumberCandidate,
} from "./candidate";
import { isAbortError, isOutsideSelectedCountryError } from "./errors";
import type { AddressLookupOptions } from "./options";
import type { AddressCandidate, AddressSuggestion } from "./types";

const ADDRESS_LOOKUP_DEBOUNCE_MS = 200;

/** Fetches suggestions once the text hasn't changed for a moment. The caller has to cancel the previous request. */
export function scheduleAutocompleteFetch(lookup: AddressLookup, query: string): void {
  // Read when the fetch is scheduled, so a country or provider that changes during the delay
  // doesn't affect this request.
  const { autocompleteConfigured, countryCode, provider, messages, logger } = lookup.options;
  if (!autocompleteConfigured || !query.trim()) return;

  lookup.autocompleteTimer = setTimeout(async () => {
    // Made only when the timer fires. Before that, clearing autocompleteTimer is the way to
    // cancel; afterwards, aborting autocompleteRequest is.
    const request = new AbortController();
    lookup.autocompleteRequest = request;
    try {
      const suggestions = await provider.fetchSuggestions(query, countryCode, request.signal);
      // A provider may still answer after an abort, and late rows would replace those for newer
      // text.
      if (request.signal.aborted) return;
      lookup.send({ type: "suggestions.set", suggestionState: { mode: "manual", suggestions } });
    } catch (error) {
      if (request.signal.aborted || isAbortError(error)) return;
      logger.warn("[onboarding] address autocomplete failed", { error });
      lookup.send({ type: "error.set", error: messages.autocompleteFailed, kind: "network" });
      // Uses suggestions.clear, not an empty suggestions.set, which would mark the text as one
      // without any matches. The error survives, as clearing touches only the rows.
      lookup.send({ type: "suggestions.clear" });
    }
  }, ADDRESS_LOOKUP_DEBOUNCE_MS);
}

/** The house number that the user saw in the row, where the place's details name only the street. */
function getStreetNumberCandidateFromSuggestion(
  { mainText }: AddressSuggestion,
  { streetName }: AddressCandidate,
): string | undefined {
  const text = mainText.trim();
  const street = streetName?.trim();
  if (!street) return undefined;
  // For the row "12 Main St" and the street "Main St" the index is 3, and "12 " goes on to be
  // normalized. Index 0 means nothing precedes the street, and -1 that the row doesn't name it;
  // both give undefined.
  const place = text.toLowerCase().indexOf(street.toLowerCase());
  return place > 0 ? normalizeStreetNumberCandidate(text.slice(0, place)) : undefined;
}

function applyResolvedAddress(
  lookup: AddressLookup,
  address: AddressCandidate,
  { countryCode, messages, keepSuggestionsOnSelect: preserveSuggestions }: AddressLookupOptions,
  streetNumber?: string,
): void {
  const { status } = classifyAddressCandidate(address, countryCode);
  const isPartial = status === "needs-street-number";
  // A partial address can still become complete with the number from the row. If that yields
  // nothing, the address is sent as partial, with the number as a proposal for the input.
  const complete =
    status === "complete"
      ? address
      : isPartial && streetNumber && completeAddressWithUserStreetNumber(address, streetNumber);
  if (complete) {
    lookup.send({ type: "address.complete", address: complete, preserveSuggestions });
    lookup.focusAptInputAfterAddressResolution();
  } else if (isPartial) {
    lookup.send({ type: "address.partial", address, streetNumber, preserveSuggestions });
    lookup.focusStreetNumberInputAfterPartialAddress();
  } else if (status === "outside-country") {
    const error = messages.getOutsideSelectedCountryError(countryCode);
    lookup.send({ type: "address.unverified", error, kind: status });
  } else {
    lookup.send({ type: "address.unverified", error: messages.selectionUnverified });
  }
}

export async function selectAddressSuggestion(
  lookup: AddressLookup,
  suggestion: AddressSuggestion,
): Promise<void> {
  // Taken once, so the whole selection works with the same options even if a render replaces
  // lookup.options while the details are fetched.
  const { options } = lookup;
  const { placeId, mainText, secondaryText, address } = suggestion;
  const show = (query: string) =>
    lookup.send({
      type: "suggestion.selected",
      query,
      preserveSuggestions: options.keepSuggestionsOnSelect,
    });
  const apply = (found: AddressCandidate) =>
    applyResolvedAddress(lookup, found, options, getStreetNumberCandidateFromSuggestion(suggestion, found));

  // Must come before apply, because suggestion.selected clears the resolved address.
  show(address?.formatted || `${mainText}, ${secondaryText}`);
  if (address) return apply(address);

  const request = new AbortController();
  lookup.placeDetailRequest = request;
  lookup.pendingSuggestionPlaceId = placeId;
  lookup.send({ type: "placeDetails.started" });
  try {
    const found = await options.provider.fetchAddressFromPlace(placeId, options.countryCode, request.signal);
    if (request.signal.aborted) return;
    if (found) {
      show(found.formatted ?? "");
      apply(found);
    } else {
      lookup.send({ type: "address.unverified", error: options.messages.selectionUnverified });
    }
  } catch (error) {
    if (request.signal.aborted || isAbortError(error)) return;
    reportPlaceDetailsFailure(lookup, options, error);
  } finally {
    // A later selection may have stored its own request by now; this older one must not cancel it.
    if (lookup.placeDetailRequest === request) lookup.cancelPlaceDetailRequest();
  }
}

function reportPlaceDetailsFailure(
  lookup: AddressLookup,
  { countryCode, messages, logger }: AddressLookupOptions,
  error: unknown,
): void {
  // A place abroad is a valid answer, so it is reported as an unverified address and not logged as
  // a failure.
  if (isOutsideSelectedCountryError(error)) {
    lookup.send({
      type: "address.unverified",
      error: messages.getOutsideSelectedCountryError(countryCode),
      kind: "outside-country",
    });
    return;
  }
  logger.warn("[onboarding] address place-details lookup failed", { error });
  lookup.send({ type: "error.set", error: messages.placeDetailsFailed, kind: "network" });
}
