import { createStore } from "zustand/vanilla";
import { type AddressLookupDerivedState, getDerivedState } from "./derived-state";
import type { AddressLookupOptions } from "./options";
import {
  type AddressLookupEvent,
  type AddressLookupState,
  addressLookupReducer,
  createAddressLookupState,
} from "./state";
import type { AddressSuggestion } from "./types";

/** The street-number field must have been drawn before it can take the focus. */
const ADDRESS_RECOVERY_FOCUS_DELAY_MS = 230;

type Timer = ReturnType<typeof setTimeout>;

/** State and options at the moment of an action. The steps that it starts go by these, whatever changes meanwhile. */
export interface AddressLookupMoment {
  state: AddressLookupState;
  derived: AddressLookupDerivedState;
  options: AddressLookupOptions;
}

interface Snapshot {
  state: AddressLookupState;
  /** The row whose details are on their way. */
  highlightedPlaceId: string | null;
}

/**
 * One running lookup: its state, and the work under way for it. A late answer is recognised by its aborted request, or
 * by a counter that has risen since.
 */
export class AddressLookup {
  readonly store;
  autocompleteRequest?: AbortController;
  autocompleteTimer?: Timer;
  placeDetailRequest?: AbortController;
  pendingSuggestionPlaceId?: string;
  /** The row to try again after a failure. */
  lastSelectedSuggestion?: AddressSuggestion;
  locationRequest = 0;
  manualAddressRequest = 0;
  submitInFlight = false;
  private streetNumberFocusTimer?: Timer;

  constructor(public options: AddressLookupOptions) {
    this.store = createStore<Snapshot>(() => ({
      state: createAddressLookupState(options.initialAddress, options.initialSuggestionListTop),
      highlightedPlaceId: null,
    }));
  }

  get state(): AddressLookupState {
    return this.store.getState().state;
  }

  get moment(): AddressLookupMoment {
    const { state, options } = this;
    return { state, options, derived: getDerivedState(state, options) };
  }

  send(event: AddressLookupEvent): void {
    const state = addressLookupReducer(this.state, event);
    if (state === this.state) return;
    const highlightedPlaceId = state.resolvingPlaceDetails ? (this.pendingSuggestionPlaceId ?? null) : null;
    this.store.setState({ state, highlightedPlaceId });
  }

  dismissInputs(): void {
    this.send({ type: "streetInput.focused", focused: false });
    this.options.onDismissInputs();
  }

  focusAptInputAfterAddressResolution(): void {
    this.send({ type: "streetInput.focused", focused: false });
    this.options.onFocusApt();
  }

  focusStreetNumberInputAfterPartialAddress(): void {
    this.send({ type: "streetInput.focused", focused: false });
    clearTimeout(this.streetNumberFocusTimer);
    this.streetNumberFocusTimer = setTimeout(
      () => this.options.onFocusStreetNumber(),
      ADDRESS_RECOVERY_FOCUS_DELAY_MS,
    );
  }

  invalidateInFlightRequests(): void {
    this.locationRequest += 1;
    this.manualAddressRequest += 1;
    this.pendingSuggestionPlaceId = undefined;
  }

  cancelManualAutocompleteRequest(): void {
    this.autocompleteRequest?.abort();
    this.autocompleteRequest = undefined;
    clearTimeout(this.autocompleteTimer);
  }

  cancelPlaceDetailRequest(): void {
    this.placeDetailRequest?.abort();
    this.placeDetailRequest = undefined;
    this.pendingSuggestionPlaceId = undefined;
    this.send({ type: "placeDetails.finished" });
  }

  cancelCurrentLocationRequest(): void {
    this.locationRequest += 1;
    this.send({ type: "currentLocation.finished" });
  }

  /** Ends all requests and timers, so that no late answer reaches a closed screen. */
  dispose(): void {
    this.cancelManualAutocompleteRequest();
    this.placeDetailRequest?.abort();
    this.placeDetailRequest = undefined;
    this.invalidateInFlightRequests();
    clearTimeout(this.streetNumberFocusTimer);
  }
}
