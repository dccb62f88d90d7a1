import { useLayoutEffect, useRef, useState } from "react";
import type { TextInput, View } from "react-native";
import { isApiError } from "#/src/api/errors";
import { refetchUser } from "#/src/api/queries/user";
import { openSupportNewMessage } from "#/src/app-shell/external-links";
import { logger } from "#/src/app-shell/logger";
import {
  type CompleteAddress,
  formatSelectedStreetDisplay,
  isGooglePlacesConfigured,
  refetchAddress,
  toEmergencyAddressBody,
  useAddressLookupController,
} from "#/src/features/address";
import {
  dismissKeyboard,
  hasHardwareKeyboard,
  useKeyboardHeight,
  useKeyboardVisible,
} from "#/src/platform/keyboard";
import { useInsets, useWindowSize } from "#/src/platform/window";
import {
  useOnboardingDeferredInputFocus,
  useOnboardingSkipAddressLocationCountryCheckDebugValue,
} from "../../kit";
import { useController, useSend, useSnapshot } from "../../machine/flow";
import { getOnboardingApiErrorMessage } from "../../saves/error-message";
import { getAddressLayout } from "./address-layout";
import { useOnboardingAddressMutation } from "./address-mutation";
import { useHomeAddressMessages } from "./lookup-messages";
import { boundedLookupProvider, useBoundedLookupLocation } from "./lookup-sources";

/** Where the suggestions usually begin, until they are measured. */
const USUAL_LIST_TOP = 364;

/** The step's text fields. */
export type Field = "street" | "streetNumber" | "apt";

function useFields() {
  const street = useRef<TextInput>(null);
  const streetNumber = useRef<TextInput>(null);
  const apt = useRef<TextInput>(null);
  const fields = { street, streetNumber, apt };
  const [focusedField, setFocusedField] = useState<Field>();
  return {
    fields,
    focusedField,
    trackFocus: (field: Field) => ({
      onFocus: () => setFocusedField(field),
      onBlur: () => setFocusedField((focused) => (focused === field ? undefined : focused)),
    }),
    /** A field that the last change has brought up is drawn by then. */
    focusNext: (field: Field) => void setTimeout(() => fields[field].current?.focus()),
    dismissInputs() {
      for (const field of Object.values(fields)) field.current?.blur();
      dismissKeyboard();
    },
  };
}

/** Saves the address and reads it back before the registration goes on with it. */
function useSaveAddress() {
  const { mutateAsync } = useOnboardingAddressMutation();
  const [isSaving, setSaving] = useState(false);
  const sendAddress = useSend("SUBMIT.address");
  const save = async (address: CompleteAddress) => {
    setSaving(true);
    try {
      await mutateAsync({ body: toEmergencyAddressBody(address, address.apt) });
      await Promise.all([refetchAddress(), refetchUser()]);
      sendAddress({ address });
    } finally {
      setSaving(false);
    }
  };
  return { save, isSaving };
}

export function useOnboardingAddressController() {
  const { countryCode, initialAddress } = useSnapshot(({ context }) => ({
    countryCode: context.countryCode || "US",
    initialAddress: context.address,
  }));
  const flow = useController();
  const { save, isSaving } = useSaveAddress();
  const { fields, focusedField, trackFocus, focusNext, dismissInputs } = useFields();

  const lookup = useAddressLookupController({
    autocompleteConfigured: isGooglePlacesConfigured,
    countryCode,
    initialAddress,
    initialSuggestionListTop: USUAL_LIST_TOP,
    provider: boundedLookupProvider,
    location: useBoundedLookupLocation(),
    skipCurrentLocationCountryCheck: useOnboardingSkipAddressLocationCountryCheckDebugValue(),
    messages: useHomeAddressMessages(),
    logger,
    submitPending: isSaving,
    submitAddress: save,
    getSubmitErrorMessage: (error) => getOnboardingApiErrorMessage("address", error),
    shouldShowSupportForSubmitError: (error) => isApiError(error) && error.status < 500,
    onDismissInputs: dismissInputs,
    onFocusStreet: () => focusNext("street"),
    onFocusStreetNumber: () => focusNext("streetNumber"),
    onFocusApt: () => focusNext("apt"),
    onSupportRequested: openSupportNewMessage,
  });
  const { state, derived, actions } = lookup;

  const layout = getAddressLayout(lookup, {
    height: useWindowSize().height,
    keyboardHeight: useKeyboardHeight(),
    keyboardVisible: useKeyboardVisible(),
    safeAreaBottom: useInsets().bottom,
    focusedField,
  });
  const { hasPartialResolvedAddress: isPartial, showApt } = derived;
  useOnboardingDeferredInputFocus(fields.street, !showApt && !isPartial && !layout.hasFeedback);
  useOnboardingDeferredInputFocus(fields.streetNumber, isPartial);

  const list = useRef<View>(null);
  const measureList = () =>
    list.current?.measure((_x, _y, _width, _height, _pageX, pageY) =>
      actions.onSuggestionListTopChange(Math.round(pageY)),
    );
  // What stands above the list moves it without a layout of its own.
  useLayoutEffect(measureList);

  const focusStreet = () => {
    actions.onStreetInputFocus();
    focusNext("street");
  };
  const streetFocus = trackFocus("street");

  return {
    countryCode,
    lookup,
    layout,
    fields,
    list,
    measureList,
    focusStreet,
    streetFocus: {
      onFocus() {
        streetFocus.onFocus();
        actions.onStreetInputFocus();
      },
      onBlur() {
        streetFocus.onBlur();
        actions.onStreetInputBlur();
      },
    },
    streetNumberFocus: trackFocus("streetNumber"),
    aptFocus: trackFocus("apt"),
    selectedStreet: state.resolvedAddress ? formatSelectedStreetDisplay(state.resolvedAddress) : "",
    /** Puts another text into the street's field and goes on there. */
    editStreet(text: string) {
      actions.onChangeQuery(text);
      focusStreet();
    },
    /** On the screen's keyboard this only makes room; at a desk Enter goes on. */
    onSubmitEditing: () => {
      if (hasHardwareKeyboard() && derived.valid) void actions.onContinue();
      else actions.onDismissInputs();
    },
    onBack: () =>
      actions.onBack({
        hasVisibleSuggestions: layout.hasVisibleSuggestions,
        onFallbackBack: flow.onBack,
      }),
  };
}

export type AddressStep = ReturnType<typeof useOnboardingAddressController>;
