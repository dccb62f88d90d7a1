import { isCompleteAddress } from "./candidate";
import type { AddressCandidate, AddressLookupErrorKind, AddressSuggestionState } from "./types";

export const EMPTY_MANUAL_SUGGESTIONS: AddressSuggestionState = { mode: "manual", suggestions: [] };

export interface AddressLookupState {
  suggestionState: AddressSuggestionState;
  /** The typed text that found nothing. */
  emptyManualSuggestionsQuery: string | null;
  error: string | null;
  errorKind: AddressLookupErrorKind | null;
  submitError: string | null;
  submitErrorKind: AddressLookupErrorKind | null;
  submitErrorShowsSupport: boolean;
  locationModalVisible: boolean;
  requestingLocation: boolean;
  resolvingManualAddress: boolean;
  resolvingPlaceDetails: boolean;
  suggestionListTop: number;
  streetInputFocused: boolean;
  streetNumber: string;
  query: string;
  apt: string;
  resolvedAddress: AddressCandidate | null;
}

export const createAddressLookupState = (
  initialAddress: AddressCandidate | null = null,
  suggestionListTop = 0,
): AddressLookupState => ({
  suggestionState: EMPTY_MANUAL_SUGGESTIONS,
  emptyManualSuggestionsQuery: null,
  error: null,
  errorKind: null,
  submitError: null,
  submitErrorKind: null,
  submitErrorShowsSupport: false,
  locationModalVisible: false,
  requestingLocation: false,
  resolvingManualAddress: false,
  resolvingPlaceDetails: false,
  suggestionListTop,
  streetInputFocused: false,
  streetNumber: "",
  query: initialAddress?.formatted ?? "",
  apt: isCompleteAddress(initialAddress) ? (initialAddress.apt ?? "") : "",
  resolvedAddress: initialAddress,
});
