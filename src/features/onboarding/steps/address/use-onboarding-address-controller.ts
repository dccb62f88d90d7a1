import { useLayoutEffect, useRef } from "react";
import type { View } from "react-native";
import { isApiError } from "#/src/api/errors";
import {
  boundedLookupProvider,
  formatSelectedStreetDisplay,
  isGooglePlacesConfigured,
  useAddressLookupController,
} from "#/src/features/address";
import { openSupportNewMessage } from "#/src/foundation/external-links";
import { logger } from "#/src/foundation/logger";
import { hasHardwareKeyboard, useKeyboardHeight, useKeyboardVisible } from "#/src/platform/keyboard";
import { useInsets, useWindowSize } from "#/src/platform/window";
import {
  useOnboardingDeferredInputFocus,
  useOnboardingSkipAddressLocationCountryCheckDebugValue,
} from "../../kit";
import { useController, useSnapshot } from "../../machine/flow";
import { getOnboardingApiErrorMessage } from "../../saves/error-message";
import { getAddressLayout } from "./address-layout";
import { useHomeAddressMessages } from "./lookup-messages";
import { useBoundedLookupLocation } from "./lookup-sources";
import { useSaveAddress } from "./save-address";
import { useAddressFields } from "./use-address-fields";

/** The usual top of the list of suggestions, used until it is measured. */
const USUAL_LIST_TOP = 364;

export function useOnboardingAddressController() {
  const { countryCode, initialAddress } = useSnapshot(({ context }) => ({
    countryCode: context.countryCode || "US",
    initialAddress: context.address,
  }));
  const flow = useController();
  const { save, isSaving } = useSaveAddress();
  const { fields, focusedField, trackFocus, focusNext, dismissInputs } = useAddressFields();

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
  // Measured after each render, since `onLayout` doesn't report that the content above has moved the list.
  useLayoutEffect(measureList);

  const focusStreet = () => {
    actions.onStreetInputFocus();
    focusNext("street");
  };
  const streetFocus = trackFocus("street");

  const { hasVisibleSuggestions } = layout;
  // A registration that continues at this step has no step before it. Going back may still undo a part of the search.
  const hasWayBack = hasVisibleSuggestions || isPartial || flow.can({ type: "BACK" });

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
    /** Sets the text of the street's field, and focuses it. */
    editStreet(text: string) {
      actions.onChangeQuery(text);
      focusStreet();
    },
    /** Enter only closes the keyboard on the screen. On a hardware keyboard, it goes on to the next step. */
    onSubmitEditing: () => {
      if (hasHardwareKeyboard() && derived.valid) void actions.onContinue();
      else actions.onDismissInputs();
    },
    onBack: hasWayBack
      ? () => actions.onBack({ hasVisibleSuggestions, onFallbackBack: flow.onBack })
      : undefined,
  };
}

export type AddressStep = ReturnType<typeof useOnboardingAddressController>;
