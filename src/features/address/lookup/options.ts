import type { Logger } from "#/src/foundation/logger";
import type { CompleteAddress } from "./candidate";
import type { AddressCandidate, AddressSuggestion } from "./types";

/** Where the lookup asks for addresses. An error named "AbortError" means that the request was cancelled. */
export interface AddressLookupProvider {
  fetchSuggestions(input: string, countryCode: string, signal?: AbortSignal): Promise<AddressSuggestion[]>;
  fetchAddressFromPlace(
    placeId: string,
    countryCode: string,
    signal?: AbortSignal,
  ): Promise<AddressCandidate | null>;
  fetchAddressFromQuery(text: string, countryCode: string): Promise<AddressCandidate | null>;
  /** Best first, each with its address. */
  fetchAddressSuggestionsFromCoordinates(
    latitude: number,
    longitude: number,
    countryCode?: string,
  ): Promise<AddressSuggestion[]>;
}

export interface LookupPosition {
  latitude: number;
  longitude: number;
  countryCode?: string;
}

export interface AddressLookupLocation {
  /** Answers with a permission's status; what isn't known counts as refused for now. */
  requestPermission(): Promise<string>;
  getCurrentLocation(): Promise<LookupPosition | null>;
  openSettings(): unknown;
}

/** The lookup has no texts of its own. */
export interface AddressLookupMessages {
  autocompleteFailed: string;
  /** Without it, a failed look-up of typed text says `autocompleteFailed`. */
  networkLookupFailed?: string;
  /** The phone tells only roughly where it is. */
  currentLocationApproximate: string;
  currentLocationDenied: string;
  currentLocationFailed: string;
  currentLocationNoAddress: string;
  currentLocationUnavailable: string;
  manualUnverified: string;
  partialAddressHint: string;
  placeDetailsFailed: string;
  selectionUnverified: string;
  streetNumberRequired: string;
  streetNumberUnverified: string;
  getOutsideSelectedCountryError(countryCode: string): string;
  getSupportMessage(addressText?: string): string;
}

export interface AddressLookupOptions {
  /** Only addresses in this country are searched and accepted. */
  countryCode: string;
  initialAddress: AddressCandidate | null;
  initialSuggestionListTop?: number;
  provider: AddressLookupProvider;
  location: AddressLookupLocation;
  messages: AddressLookupMessages;
  logger: Pick<Logger, "warn">;
  /** When false, typing never asks for rows. */
  autocompleteConfigured: boolean;
  /** The rows stay until new ones arrive. */
  keepSuggestionsWhileTyping?: boolean;
  keepSuggestionsOnSelect?: boolean;
  skipCurrentLocationCountryCheck?: boolean;
  /** The screen's own save is running. */
  submitPending: boolean;
  submitAddress(address: CompleteAddress): Promise<unknown>;
  getSubmitErrorMessage(error: unknown): string;
  shouldShowSupportForSubmitError?(error: unknown): boolean;
  onFocusApt(): void;
  onFocusStreet(): void;
  onFocusStreetNumber(): void;
  /** Takes the focus from every field and the keyboard off the screen. */
  onDismissInputs(): void;
  onSupportRequested(message: string): void;
}
