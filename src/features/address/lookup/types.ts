import type { AddressLookupState } from "./state";

/** An address as the lookup finds it. A field that is missing and one that is blank mean the same. */
export interface AddressCandidate {
  formatted?: string;
  streetNumber?: string;
  streetName?: string;
  city?: string;
  state?: string;
  zip?: string;
  /** ISO 3166-1 alpha-2. */
  country?: string;
  latitude?: number;
  longitude?: number;
  apt?: string;
}

export interface AddressSuggestion {
  placeId: string;
  mainText: string;
  secondaryText: string;
  types?: string[];
  /** On rows found around a position; the others' address must first be fetched. */
  address?: AddressCandidate;
}

export type AddressCandidateStatus = "unverified" | "outside-country" | "complete" | "needs-street-number";

export type AddressLookupErrorKind = "default" | "network" | "outside-country" | "lookup";

export interface AddressSuggestionState {
  /** "manual" rows answer the typed text, "nearby" ones the phone's position. */
  mode: "manual" | "nearby";
  suggestions: AddressSuggestion[];
}

/** Where the lookup asks for addresses. An error named "AbortError" is a request taken back. */
export interface AddressLookupProvider {
  fetchSuggestions(input: string, countryCode: string, signal?: AbortSignal): Promise<AddressSuggestion[]>;
  fetchAddressFromPlace(
    placeId: string,
    countryCode: string,
    signal?: AbortSignal,
  ): Promise<AddressCandidate | null>;
  fetchAddressFromQuery(text: string, countryCode: string): Promise<AddressCandidate | null>;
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
  requestPermission(): Promise<string>;
  getCurrentLocation(): Promise<LookupPosition | null>;
  openSettings(): unknown;
}

export interface AddressLookupMessages {
  autocompleteFailed: string;
  networkLookupFailed?: string;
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
  countryCode: string;
  initialAddress: AddressCandidate | null;
  initialSuggestionListTop?: number;
  provider: AddressLookupProvider;
  location: AddressLookupLocation;
  messages: AddressLookupMessages;
  logger: { warn(message: string, context?: Record<string, unknown>): void };
  /** Off, typing never asks for rows. */
  autocompleteConfigured: boolean;
  keepSuggestionsWhileTyping?: boolean;
  keepSuggestionsOnSelect?: boolean;
  skipCurrentLocationCountryCheck?: boolean;
  submitPending: boolean;
  submitAddress(address: AddressCandidate): Promise<unknown>;
  getSubmitErrorMessage(error: unknown): string;
  shouldShowSupportForSubmitError?(error: unknown): boolean;
  onFocusApt(): void;
  onFocusStreet(): void;
  onFocusStreetNumber(): void;
  onDismissInputs(): void;
  onSupportRequested(message: string): void;
}

/** What screens read beside the state, worked out anew from it each time. */
export interface AddressLookupDerivedState {
  hasPartialResolvedAddress: boolean;
  valid: boolean;
  ctaBusy: boolean;
  showApt: boolean;
  partialAddressHint: string | null;
  streetNumberRecoveryError: string | null;
  inlineSubmitError: string | null;
  partialAddressSummary: string;
  hasOutsideSelectedCountryFeedback: boolean;
  hasSuggestions: boolean;
  showSupportCta: boolean;
}

export interface AddressLookupActions {
  onChangeQuery(query: string): void;
  onSelectSuggestion(suggestion: AddressSuggestion): Promise<void>;
  onUseCurrentLocation(): Promise<void>;
  onContinue(): Promise<void>;
  onChangeApt(apt: string): void;
  onChangeStreetNumber(streetNumber: string): void;
  onClearSelectedStreet(): void;
  onEnterManually(): void;
  onReset(): void;
  onBack(options: { hasVisibleSuggestions: boolean; onFallbackBack: () => void }): void;
  onContactSupport(): void;
  onRetryNetworkLookup(): Promise<void>;
  onDismissInputs(): void;
  onDismissLocationModal(): void;
  onOpenLocationSettings(): void;
  onStreetInputFocus(): void;
  onStreetInputBlur(): void;
  onSuggestionListTopChange(top: number): void;
  cancelCurrentLocationRequest(): void;
  cancelManualAutocompleteRequest(): void;
  cancelPlaceDetailRequest(): void;
}

export interface AddressLookupController {
  state: AddressLookupState;
  derived: AddressLookupDerivedState;
  /** The row whose details are on their way. */
  highlightedPlaceId: string | null;
  actions: AddressLookupActions;
}
