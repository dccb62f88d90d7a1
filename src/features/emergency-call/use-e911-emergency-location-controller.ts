import { useLingui } from "@lingui/react/macro";
import { useLocalSearchParams } from "expo-router";
import { useRef, useState } from "react";
import type { TextInput } from "react-native";
import { useGetUser, useUserCountryCode } from "#/src/api/queries/user";
import {
  type AddressCandidate,
  type AddressSuggestion,
  boundedLookupProvider,
  getLookupError,
  getManualNoResultsQuery,
  isGooglePlacesConfigured,
  useAddressLookupController,
  useEmergencyAddressMessages,
  useLookupLocation,
} from "#/src/features/address";
import { openSupportNewMessage } from "#/src/foundation/external-links";
import { getLogger } from "#/src/foundation/logger";
import { dismissKeyboard } from "#/src/platform/keyboard";
import { useCurrentAddress } from "./use-current-address";
import { getAddressCoordinates, useEmergencyCall } from "./use-emergency-call";

const logger = getLogger("e911-emergency-location");

const provider = { ...boundedLookupProvider, fetchAddressSuggestionsFromCoordinates: async () => [] };

/** Where 911 is added to a running call, the sheet has no route of its own to read the number from. */
export interface EmergencyCallRequest {
  dialedNumber: string;
  /** Makes the call, once the place was reported or that has taken too long. */
  onConfirmed: () => Promise<void>;
}

/** Decides which address is sent with a 911 call. Another address chosen here is used for this call only. */
export function useE911EmergencyLocationController(call911: Partial<EmergencyCallRequest> = {}) {
  const { t } = useLingui();
  const params = useLocalSearchParams<{ dialedNumber?: string | string[] }>();
  const dialedNumber = call911.dialedNumber || [params.dialedNumber].flat()[0] || "911";
  const countryCode = useUserCountryCode();
  const registered = useGetUser((user) => user.address);
  const location = useLookupLocation();
  const messages = useEmergencyAddressMessages();

  const [mode, setMode] = useState<"confirm" | "edit">("confirm");
  const [overrideAddress, setOverrideAddress] = useState<AddressCandidate | null>(null);
  const displayedAddress = overrideAddress ?? registered.data ?? null;
  const streetInputRef = useRef<TextInput>(null);
  /** Counts the visits to the editor: an address that was searched on an earlier visit is ignored. */
  const editGeneration = useRef(0);
  const pendingSubmitGeneration = useRef<number>(undefined);

  const call = useEmergencyCall(dialedNumber, logger, call911.onConfirmed);
  const current = useCurrentAddress({
    countryCode,
    location,
    messages,
    logger,
    onFound: setOverrideAddress,
  });

  /** Null brings the registered address back. */
  const takeAddress = (address: AddressCandidate | null) => {
    current.reset();
    setOverrideAddress(address);
    setMode("confirm");
  };

  const lookup = useAddressLookupController({
    autocompleteConfigured: isGooglePlacesConfigured,
    countryCode,
    initialAddress: null,
    provider,
    location,
    messages,
    logger,
    submitPending: false,
    keepSuggestionsOnSelect: true,
    keepSuggestionsWhileTyping: true,
    async submitAddress(address) {
      if (pendingSubmitGeneration.current === editGeneration.current) takeAddress(address);
    },
    getSubmitErrorMessage: () => t`Couldn't verify that address. Try another address.`,
    onDismissInputs() {
      streetInputRef.current?.blur();
      dismissKeyboard();
    },
    onFocusStreet: () => void setTimeout(() => streetInputRef.current?.focus()),
    onFocusApt() {},
    onFocusStreetNumber() {},
    onSupportRequested: openSupportNewMessage,
  });
  const { state, derived, actions } = lookup;
  const hasResolvedPlace = getAddressCoordinates(state.resolvedAddress) !== null;

  const forThisVisit = async (work: () => Promise<void>) => {
    const generation = editGeneration.current;
    pendingSubmitGeneration.current = generation;
    await work();
    if (pendingSubmitGeneration.current === generation) pendingSubmitGeneration.current = undefined;
  };

  return {
    state: {
      mode,
      dialedNumber,
      displayedAddress,
      hasDisplayAddress: displayedAddress !== null,
      isAddressLoading: registered.isLoading,
      isRequestingLocation: current.isRequesting,
      isPatchingLocation: call.isPatchingLocation,
      locationPermissionHelpVisible: current.isHelpVisible,
      currentLocationError: mode === "confirm" ? current.error : null,
      countryCode,
      streetInputValue: state.query,
      manualNoResultsQuery: getManualNoResultsQuery(lookup),
      editorError: getLookupError(lookup),
      editorValid: hasResolvedPlace || derived.valid,
      editorBusy: derived.ctaBusy,
      suggestions: state.suggestionState.suggestions,
      suggestionMode: state.suggestionState.mode,
      highlightedPlaceId: lookup.highlightedPlaceId,
      autocompleteConfigured: isGooglePlacesConfigured,
    },
    actions: {
      editAddress() {
        editGeneration.current += 1;
        setMode("edit");
      },
      cancelEditAddress() {
        editGeneration.current += 1;
        actions.onReset();
        current.hideHelp();
        setMode("confirm");
      },
      useAddressOnFile: () => takeAddress(null),
      saveEditedAddress: takeAddress,
      confirmAndCall() {
        // The call doesn't wait for the phone's position.
        current.reset();
        return call.confirmAndCall(overrideAddress, registered.data);
      },
      useCurrentLocation: current.find,
      dismissLocationPermissionHelp: current.hideHelp,
      openLocationSettings() {
        current.hideHelp();
        location.openSettings();
      },
      changeSearchQuery: actions.onChangeQuery,
      focusSearchInput: actions.onStreetInputFocus,
      blurSearchInput: actions.onStreetInputBlur,
      dismissInputs: actions.onDismissInputs,
      async submitSearchInput() {
        if (hasResolvedPlace) takeAddress(state.resolvedAddress);
        else if (!derived.valid || derived.ctaBusy) actions.onDismissInputs();
        else await forThisVisit(actions.onContinue);
      },
      clearSelectedStreet: actions.onClearSelectedStreet,
      selectSuggestion: (suggestion: AddressSuggestion) =>
        forThisVisit(() => actions.onSelectSuggestion(suggestion)),
      enterManually: actions.onEnterManually,
      contactSupport: actions.onContactSupport,
    },
    meta: { streetInputRef },
  };
}

export type E911EmergencyLocation = ReturnType<typeof useE911EmergencyLocationController>;
