/*
 * Keeps the whole state of an address search in one immutable object and works out its successor
 * for each event. addressLookupReducer asks changesOf for just the fields that an event touches,
 * lays them over the old state, and lets withFoundApt settle the apartment when another address
 * has come in. The reducer does no fetching or timing: callers report the start, the result and
 * the end of such work as separate events. The NO_ constants group fields that have to be cleared
 * together, and their place in a spread matters, since later entries win.
 */
import { isCompleteAddress } from "./candidate";
import type { AddressCandidate, AddressSuggestion } from "./types";

interface AddressSuggestionState {
  /** "manual" rows answer the typed text, "nearby" ones the phone's position. */
  mode: "manual" | "nearby";
  suggestions: AddressSuggestion[];
}

type AddressLookupErrorKind = "default" | "network" | "outside-country" | "lookup";

export interface AddressLookupState {
  /**
   * Mode and rows are replaced as one object, so rows never appear under the other mode.
   */
  suggestionState: AddressSuggestionState;
  /** The typed text for which no rows were found. */
  emptyManualSuggestionsQuery: string | null;
  /** About searching. */
  error: string | null;
  /**
   * Set along with error; an event that brings a text but no kind gets "default".
   */
  errorKind: AddressLookupErrorKind | null;
  /** About Continue. */
  submitError: string | null;
  submitErrorKind: AddressLookupErrorKind | null;
  submitErrorShowsSupport: boolean;
  /** Offers the phone's settings after the location permission was blocked. */
  locationModalVisible: boolean;
  /**
   * Typing or asking for manual entry switches this off too, without waiting for
   * currentLocation.finished.
   */
  requestingLocation: boolean;
  resolvingManualAddress: boolean;
  resolvingPlaceDetails: boolean;
  suggestionListTop: number;
  streetInputFocused: boolean;
  /**
   * The number entered apart from the address. Changing it leaves resolvedAddress as it is, so the
   * two have to be joined elsewhere.
   */
  streetNumber: string;
  query: string;
  apt: string;
  /** The apartment that came with the last address found. */
  foundApt: string;
  resolvedAddress: AddressCandidate | null;
}

interface Preserving {
  /**
   * Left out or false, the event clears the rows.
   */
  preserveSuggestions?: boolean;
}

export type AddressLookupEvent =
  | { type: "reset"; initialAddress: AddressCandidate | null; initialSuggestionListTop?: number }
  | ({ type: "query.changed"; query: string } & Preserving)
  | { type: "suggestions.set"; suggestionState: AddressSuggestionState }
  | { type: "suggestions.clear" }
  | ({ type: "suggestion.selected"; query: string } & Preserving)
  | ({ type: "address.complete"; address: AddressCandidate } & Preserving)
  | ({ type: "address.partial"; address: AddressCandidate; streetNumber?: string } & Preserving)
  | { type: "address.unverified"; error: string; kind?: AddressLookupErrorKind }
  | { type: "placeDetails.started" }
  | { type: "placeDetails.finished" }
  | { type: "manualEntry.requested" }
  | { type: "apt.changed"; apt: string }
  | { type: "streetNumber.changed"; streetNumber: string }
  | { type: "streetInput.focused"; focused: boolean }
  | { type: "suggestionListTop.changed"; top: number }
  | { type: "currentLocation.started" }
  | { type: "currentLocation.finished" }
  | { type: "locationModal.visible"; visible: boolean }
  | { type: "error.set"; error: string | null; kind?: AddressLookupErrorKind }
  | {
      type: "submitError.set";
      submitError: string | null;
      kind?: AddressLookupErrorKind;
      showSupport?: boolean;
      clearResolvedAddress?: boolean;
    }
  | { type: "manualResolution.started" }
  | { type: "manualResolution.finished" }
  | { type: "manualResolution.addressResolved"; address: AddressCandidate }
  | { type: "streetNumberVerification.succeeded"; address: AddressCandidate }
  | { type: "partialRecovery.dismissed" };

const EMPTY_MANUAL_SUGGESTIONS: AddressSuggestionState = { mode: "manual", suggestions: [] };

/**
 * Spread into a result to drop the rows and the "nothing found" text in one go.
 */
const NO_SUGGESTIONS = { suggestionState: EMPTY_MANUAL_SUGGESTIONS, emptyManualSuggestionsQuery: null };
const NO_SUBMIT_ERROR = { submitError: null, submitErrorKind: null, submitErrorShowsSupport: false };
const NO_ERRORS = { error: null, errorKind: null, ...NO_SUBMIT_ERROR };
const NO_ADDRESS = { resolvedAddress: null, streetNumber: "" };

/**
 * An empty object adds no keys to the spread, so the old rows and the old
 * emptyManualSuggestionsQuery stay in the state.
 */
const unlessPreserved = ({ preserveSuggestions }: Preserving) => (preserveSuggestions ? {} : NO_SUGGESTIONS);

/**
 * The apartment is taken over only from a complete initial address. foundApt stays blank even
 * then, so the initial apartment counts as the user's own: with "4B" here, a next address without
 * an apartment keeps "4B".
 */
export const createAddressLookupState = (
  initialAddress: AddressCandidate | null = null,
  suggestionListTop = 0,
): AddressLookupState => ({
  ...NO_SUGGESTIONS,
  ...NO_ERRORS,
  locationModalVisible: false,
  requestingLocation: false,
  resolvingManualAddress: false,
  resolvingPlaceDetails: false,
  suggestionListTop,
  streetInputFocused: false,
  streetNumber: "",
  query: initialAddress?.formatted ?? "",
  apt: isCompleteAddress(initialAddress) ? (initialAddress.apt ?? "") : "",
  foundApt: "",
  resolvedAddress: initialAddress,
});

/** What an event changes; all else stays. */
function changesOf(state: AddressLookupState, event: AddressLookupEvent): Partial<AddressLookupState> {
  switch (event.type) {
    case "reset":
      return createAddressLookupState(event.initialAddress, event.initialSuggestionListTop);
    case "query.changed":
      // New text no longer describes the address found before, so that address goes, with its
      // street number and all errors. emptyManualSuggestionsQuery is cleared even when the rows
      // are preserved, because it belonged to the former text.
      return {
        ...NO_ADDRESS,
        ...NO_ERRORS,
        ...unlessPreserved(event),
        query: event.query,
        emptyManualSuggestionsQuery: null,
        resolvingManualAddress: false,
        requestingLocation: false,
      };
    case "suggestions.set": {
      // Only an empty answer to typed text is remembered, not an empty list of nearby places. The
      // text is the one in the state when the answer arrives, trimmed: " 12 Oak" is kept as "12
      // Oak".
      const { mode, suggestions } = event.suggestionState;
      const isEmptyAnswer = mode === "manual" && suggestions.length === 0;
      return {
        suggestionState: event.suggestionState,
        emptyManualSuggestionsQuery: isEmptyAnswer ? state.query.trim() : null,
      };
    }
    case "suggestions.clear":
      return NO_SUGGESTIONS;
    case "suggestion.selected":
      // Clears the former address before the new one is known. The event that brings the address
      // must therefore come after this one, or its address would be wiped.
      return {
        ...NO_ADDRESS,
        ...NO_ERRORS,
        ...unlessPreserved(event),
        query: event.query,
        resolvingManualAddress: false,
      };
    case "address.complete":
      // The query isn't touched: suggestion.selected has already put the text there.
      return { ...unlessPreserved(event), resolvedAddress: event.address };
    case "address.partial":
      // A street number left from an earlier address must not carry over, so a missing one becomes
      // blank.
      return {
        ...unlessPreserved(event),
        query: event.address.formatted ?? "",
        resolvedAddress: event.address,
        streetNumber: event.streetNumber ?? "",
      };
    case "address.unverified":
      // The query stays, so the user still sees the text that could not be verified.
      return { resolvedAddress: null, error: event.error, errorKind: event.kind ?? "default" };
    case "placeDetails.started":
      return { resolvingPlaceDetails: true };
    case "placeDetails.finished":
      return { resolvingPlaceDetails: false };
    case "manualEntry.requested":
      // Rows, address and errors go, but the typed query stays for the user to continue with.
      return {
        ...NO_ADDRESS,
        ...NO_ERRORS,
        ...NO_SUGGESTIONS,
        resolvingManualAddress: false,
        requestingLocation: false,
      };
    case "apt.changed":
      // foundApt is left alone on purpose of comparison: once apt differs from it, withFoundApt
      // treats the apartment as typed by the user.
      return { ...NO_SUBMIT_ERROR, apt: event.apt };
    case "streetNumber.changed":
      return { ...NO_SUBMIT_ERROR, streetNumber: event.streetNumber, resolvingManualAddress: false };
    case "streetInput.focused":
      return { streetInputFocused: event.focused };
    case "suggestionListTop.changed":
      return { suggestionListTop: event.top };
    case "currentLocation.started":
      // Switching to "nearby" at once, with no rows, removes the rows for typed text while the
      // position is being found.
      return {
        ...NO_ADDRESS,
        ...NO_ERRORS,
        suggestionState: { mode: "nearby", suggestions: [] },
        emptyManualSuggestionsQuery: null,
        requestingLocation: true,
        resolvingManualAddress: false,
      };
    case "currentLocation.finished":
      return { requestingLocation: false };
    case "locationModal.visible":
      return { locationModalVisible: event.visible };
    case "error.set":
      // A null error clears the kind as well, whatever kind the event carries.
      return { error: event.error, errorKind: event.error ? (event.kind ?? "default") : null };
    case "submitError.set": {
      // Support is shown for every kind but "outside-country", unless showSupport decides it. Kind
      // "network" alone gives true, "outside-country" alone gives false, and "network" with
      // showSupport false gives false. Without an error text both the kind and the support flag
      // are reset.
      const { submitError, kind = "default", showSupport, clearResolvedAddress } = event;
      return {
        emptyManualSuggestionsQuery: null,
        submitError,
        submitErrorKind: submitError ? kind : null,
        submitErrorShowsSupport: submitError ? (showSupport ?? kind !== "outside-country") : false,
        ...(clearResolvedAddress && { resolvedAddress: null }),
      };
    }
    case "manualResolution.started":
      return { resolvingManualAddress: true };
    case "manualResolution.finished":
      return { resolvingManualAddress: false };
    case "manualResolution.addressResolved":
      // Only the rows, the query and the address change here; resolvingManualAddress stays on
      // until manualResolution.finished.
      return { ...NO_SUGGESTIONS, query: event.address.formatted ?? "", resolvedAddress: event.address };
    case "streetNumberVerification.succeeded":
      // The separately entered number is blanked, as the verified address takes the place of the
      // partial one.
      return {
        ...NO_SUGGESTIONS,
        query: event.address.formatted ?? "",
        resolvedAddress: event.address,
        streetNumber: "",
        submitErrorShowsSupport: false,
      };
    case "partialRecovery.dismissed":
      // Goes further than manualEntry.requested: the query is emptied too and the street input is
      // marked as focused, so the user starts over. Rows in suggestionState stay.
      return {
        ...NO_ADDRESS,
        ...NO_ERRORS,
        query: "",
        resolvingManualAddress: false,
        streetInputFocused: true,
        emptyManualSuggestionsQuery: null,
      };
  }
}

/** An apartment that was found with its address gives way to the next address; one that the user typed stays. */
function withFoundApt(state: AddressLookupState, next: AddressLookupState): AddressLookupState {
  const { resolvedAddress } = next;
  // Compares by reference. Events that don't set resolvedAddress carry the same object over and
  // end here, while a fresh object counts as a new address even with equal fields. While the
  // address is null, apt and foundApt stay, so the next address can still be compared with the
  // last one found.
  if (!resolvedAddress || resolvedAddress === state.resolvedAddress) return next;
  const foundApt = resolvedAddress.apt ?? "";
  // An apartment of the new address wins even over a typed one. If it has none and "4B" was found
  // before, an untouched "4B" is blanked, but a "5C" typed over it stays.
  return { ...next, foundApt, apt: foundApt || (state.apt === state.foundApt ? "" : state.apt) };
}

export function addressLookupReducer(
  state: AddressLookupState,
  event: AddressLookupEvent,
): AddressLookupState {
  // The top is measured after every layout: an unchanged one must not draw the screen anew.
  if (event.type === "suggestionListTop.changed" && event.top === state.suggestionListTop) return state;
  const next = { ...state, ...changesOf(state, event) };
  // A reset skips withFoundApt, which would record the initial apartment as a found one and let
  // the next address remove it.
  return event.type === "reset" ? next : withFoundApt(state, next);
}
