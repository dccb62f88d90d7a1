import type { AddressLookup } from "./address-lookup";
import { formatAddressWithStreetNumber, hasText } from "./candidate";
import { continueAddressLookup } from "./continue";
import { resolveCurrentLocationSuggestions } from "./current-location";
import { scheduleAutocompleteFetch, selectAddressSuggestion } from "./suggestions";
import type { AddressSuggestion } from "./types";

export interface AddressLookupActions {
  onChangeQuery(query: string): void;
  onSelectSuggestion(suggestion: AddressSuggestion): Promise<void>;
  onUseCurrentLocation(): Promise<void>;
  onContinue(): Promise<void>;
  onChangeApt(apt: string): void;
  onChangeStreetNumber(streetNumber: string): void;
  /** Back from a street without its number to an empty search. */
  onClearSelectedStreet(): void;
  onEnterManually(): void;
  onReset(): void;
  /** Steps back within the lookup first, and only then out of the screen. */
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

/** The address that a message to the support mentions: as far as the user has got with it. */
function getSupportAddressText({ moment: { state, derived } }: AddressLookup): string | undefined {
  const { resolvedAddress, streetNumber } = state;
  const summary = derived.partialAddressSummary || state.query.trim();
  if (derived.hasPartialResolvedAddress && resolvedAddress && hasText(streetNumber)) {
    return formatAddressWithStreetNumber(resolvedAddress, streetNumber);
  }
  const text = derived.showApt && resolvedAddress ? resolvedAddress.formatted : summary;
  return text || undefined;
}

export function createAddressLookupActions(lookup: AddressLookup): AddressLookupActions {
  const cancelRequests = () => {
    lookup.cancelPlaceDetailRequest();
    lookup.cancelManualAutocompleteRequest();
  };
  const forgetRetry = () => {
    lookup.lastSelectedSuggestion = undefined;
  };
  const setLocationModalVisible = (visible: boolean) =>
    lookup.send({ type: "locationModal.visible", visible });

  const actions: AddressLookupActions = {
    onChangeQuery(query) {
      lookup.invalidateInFlightRequests();
      forgetRetry();
      const preserveSuggestions = lookup.options.keepSuggestionsWhileTyping && hasText(query);
      lookup.send({ type: "query.changed", query, preserveSuggestions });
      cancelRequests();
      scheduleAutocompleteFetch(lookup, query);
    },

    onSelectSuggestion(suggestion) {
      cancelRequests();
      lookup.invalidateInFlightRequests();
      lookup.lastSelectedSuggestion = suggestion;
      return selectAddressSuggestion(lookup, suggestion);
    },

    onUseCurrentLocation() {
      lookup.dismissInputs();
      lookup.manualAddressRequest += 1;
      forgetRetry();
      cancelRequests();
      return resolveCurrentLocationSuggestions(lookup);
    },

    async onContinue() {
      const { moment } = lookup;
      forgetRetry();
      cancelRequests();
      const { restoreAutocomplete } = await continueAddressLookup(lookup, moment);
      if (restoreAutocomplete) scheduleAutocompleteFetch(lookup, moment.state.query);
    },

    onChangeApt(apt) {
      forgetRetry();
      lookup.send({ type: "apt.changed", apt });
    },

    onChangeStreetNumber(streetNumber) {
      lookup.manualAddressRequest += 1;
      forgetRetry();
      lookup.send({ type: "streetNumber.changed", streetNumber });
    },

    onClearSelectedStreet() {
      lookup.manualAddressRequest += 1;
      forgetRetry();
      cancelRequests();
      lookup.send({ type: "partialRecovery.dismissed" });
      lookup.options.onFocusStreet();
    },

    onEnterManually() {
      lookup.invalidateInFlightRequests();
      forgetRetry();
      lookup.send({ type: "manualEntry.requested" });
      cancelRequests();
      lookup.options.onFocusStreet();
    },

    onReset() {
      const { initialAddress, initialSuggestionListTop } = lookup.options;
      lookup.invalidateInFlightRequests();
      forgetRetry();
      cancelRequests();
      lookup.send({ type: "reset", initialAddress, initialSuggestionListTop });
    },

    onBack({ hasVisibleSuggestions, onFallbackBack }) {
      const { state, derived } = lookup.moment;
      if (state.locationModalVisible) return setLocationModalVisible(false);
      if (hasVisibleSuggestions || derived.hasSuggestions) {
        lookup.cancelCurrentLocationRequest();
        lookup.cancelManualAutocompleteRequest();
        lookup.send({ type: "suggestions.clear" });
        if (hasVisibleSuggestions) return;
      }
      if (state.requestingLocation) lookup.cancelCurrentLocationRequest();
      if (derived.hasPartialResolvedAddress) actions.onClearSelectedStreet();
      else onFallbackBack();
    },

    onContactSupport() {
      const { messages, onSupportRequested } = lookup.options;
      onSupportRequested(messages.getSupportMessage(getSupportAddressText(lookup)));
    },

    onRetryNetworkLookup() {
      const { lastSelectedSuggestion, state } = lookup;
      if (lastSelectedSuggestion) return actions.onSelectSuggestion(lastSelectedSuggestion);
      return hasText(state.query) ? actions.onContinue() : actions.onUseCurrentLocation();
    },

    onDismissInputs: () => lookup.dismissInputs(),
    onDismissLocationModal: () => setLocationModalVisible(false),
    onOpenLocationSettings() {
      setLocationModalVisible(false);
      lookup.options.location.openSettings();
    },
    onStreetInputFocus: () => lookup.send({ type: "streetInput.focused", focused: true }),
    onStreetInputBlur: () => lookup.send({ type: "streetInput.focused", focused: false }),
    onSuggestionListTopChange: (top) => lookup.send({ type: "suggestionListTop.changed", top }),
    cancelCurrentLocationRequest: () => lookup.cancelCurrentLocationRequest(),
    cancelManualAutocompleteRequest: () => lookup.cancelManualAutocompleteRequest(),
    cancelPlaceDetailRequest: () => lookup.cancelPlaceDetailRequest(),
  };
  return actions;
}
