/*
 * Drives the emergency address editor by joining the shared address lookup with saving, focus
 * handling, the location permission and the closing of the sheet. Typed text and chosen
 * suggestions go to the lookup, which calls back to save once an address is submitted. A
 * successful save dismisses the editor, while a failed one leaves it open with its input. The
 * lookup, the save error and the focus hook are merged into one object of state, actions and refs,
 * from which the screen and its fields are drawn.
 */
import { useLingui } from "@lingui/react/macro";
import { useEffect, useState } from "react";
import { isApiError } from "#/src/api/errors";
import { useGetUser, useUserCountryCode } from "#/src/api/queries/user";
import { Alert } from "#/src/design-system/alert";
import { toast } from "#/src/design-system/toast";
import { openSupportNewMessage } from "#/src/foundation/external-links";
import { getLogger } from "#/src/foundation/logger";
import { isAllowed, permissionsActions } from "#/src/services/permissions";
import { useLookupLocation } from "../../debug-location";
import type { CompleteAddress } from "../../lookup/candidate";
import { isOutsideSelectedCountryError } from "../../lookup/errors";
import type { AddressSuggestion } from "../../lookup/types";
import { useAddressLookupController } from "../../lookup/use-address-lookup-controller";
import { boundedLookupProvider } from "../../places/bounded-lookup-provider";
import { isGooglePlacesConfigured } from "../../places/requests";
import { toEmergencyAddressBody, useUpdateEmergencyAddress } from "../../saving";
import { useEmergencyAddressMessages } from "../lookup-messages";
import { getLookupError, getManualNoResultsQuery } from "../lookup-view";
import { useFieldFocus } from "./use-field-focus";

const logger = getLogger("settings-emergency-address");

interface EmergencyAddressOptions {
  /** The sheet has come to rest, so the keyboard may open. */
  autoFocusEnabled?: boolean;
  /** Takes the editor off the screen; settles once it is gone. */
  onDismiss: () => Promise<void>;
}

/** Whether the user has allowed the location already; the editor doesn't ask by itself. */
function useLocationOffered(): boolean {
  // Starts as false and stays so if the check fails, so the location row is missing rather than
  // offered without permission.
  const [isOffered, setOffered] = useState(false);
  useEffect(() => {
    // The check may answer after the editor has closed; the flag drops such a late answer.
    let isOpen = true;
    permissionsActions.check("location").then(
      (status) => {
        if (isOpen) setOffered(isAllowed(status));
      },
      (err) => logger.warn("[settings-emergency-address] location permission check failed", { err }),
    );
    return () => {
      isOpen = false;
    };
  }, []);
  return isOffered;
}

export function useEmergencyAddressController({
  autoFocusEnabled = true,
  onDismiss,
}: EmergencyAddressOptions) {
  const { t } = useLingui();
  const countryCode = useUserCountryCode();
  // Selects just the id, as only the loading state is of interest here.
  const { isLoading } = useGetUser((user) => user.id);
  const isLocationOffered = useLocationOffered();
  const messages = useEmergencyAddressMessages();
  const location = useLookupLocation();
  const update = useUpdateEmergencyAddress();
  const focus = useFieldFocus(autoFocusEnabled);
  // Kept apart from the lookup's own error, because saving happens in a callback that the lookup
  // merely awaits.
  const [saveError, setSaveError] = useState<string | null>(null);

  // Called by the lookup with a complete address. It clears the previous failure first, so that an
  // old message doesn't stand beside a new attempt.
  const save = async (address: CompleteAddress) => {
    setSaveError(null);
    try {
      await update.mutateAsync({ body: toEmergencyAddressBody(address, address.apt) });
    } catch (err) {
      logger.warn("[settings-emergency-address] emergency address update failed", { err });
      setSaveError(t`Couldn't update your emergency address. Try again or contact support.`);
      // Passed on so that the lookup learns of the failure and can choose its own message and
      // whether to offer support. Swallowing it would make a refused address look saved.
      throw err;
    }
    focus.close();
    focus.dismissInputs();
    // Not awaited, so the submit action settles and the toast appears without waiting for the
    // sheet to slide away.
    void onDismiss();
    toast.success(t`Emergency address updated`);
  };

  /** Closes the editor first, since it would cover the support's screen. */
  const leaveForSupport = async (message: string) => {
    focus.close();
    focus.dismissInputs();
    // Awaited, unlike after a save: the support screen may open only once the sheet has gone.
    await onDismiss();
    openSupportNewMessage(message);
  };

  const lookup = useAddressLookupController({
    autocompleteConfigured: isGooglePlacesConfigured,
    countryCode,
    initialAddress: null,
    provider: boundedLookupProvider,
    location,
    messages,
    logger,
    submitPending: update.isPending,
    keepSuggestionsWhileTyping: true,
    submitAddress: save,
    // An address abroad gets a message about the user's country; any other failure gets the
    // general one.
    getSubmitErrorMessage: (error) =>
      isOutsideSelectedCountryError(error)
        ? messages.getOutsideSelectedCountryError(countryCode)
        : t`Couldn't update your emergency address. Try another address.`,
    // Support is offered when the server turned the request down, such as with a 400. A 503, or an
    // error that didn't come from the API, doesn't count, as trying again may be enough there.
    shouldShowSupportForSubmitError: (error) => isApiError(error) && error.status < 500,
    onDismissInputs: focus.dismissInputs,
    onFocusStreet: () => focus.focusNext("street"),
    onFocusStreetNumber: () => focus.focusNext("streetNumber"),
    onFocusApt: () => focus.focusNext("apt"),
    onSupportRequested: (message) => void leaveForSupport(message),
  });
  const { state, derived, actions } = lookup;
  const error = getLookupError(lookup);
  // Decides whether closing needs a question. Text made of spaces doesn't count, but a resolved
  // address does, even if the three text fields are blank. The registered address plays no part,
  // since the form starts empty.
  const hasChanges =
    [state.query, state.streetNumber, state.apt].some((text) => text.trim()) || !!state.resolvedAddress;

  /** Hides the last failure as soon as the user does anything else. */
  const afterFailure =
    <Arguments extends unknown[], Result>(action: (...args: Arguments) => Result) =>
    (...args: Arguments): Result => {
      // Runs before the action, so a failure set by the action itself is not wiped out.
      setSaveError(null);
      return action(...args);
    };

  // Runs from the alert's button, after the user has confirmed. Nothing needs resetting, because
  // the editor's state goes when the sheet unmounts.
  const discardChanges = () => {
    focus.close();
    focus.dismissInputs();
    void onDismiss();
  };

  // The fields take this object as their props. The location row is offered only on an untouched
  // form: permission must be there, and a typed letter, a suggestion, a chosen address or an error
  // hides it.
  return {
    state: {
      isLoading,
      streetInputValue: state.query,
      streetNumber: state.streetNumber,
      apt: state.apt,
      showApt: derived.showApt,
      showStreetNumber: derived.hasPartialResolvedAddress,
      partialAddressHint: derived.partialAddressHint,
      error,
      saveError,
      valid: derived.valid,
      busy: derived.ctaBusy,
      isRequestingLocation: state.requestingLocation,
      showCurrentLocation:
        isLocationOffered &&
        !derived.hasPartialResolvedAddress &&
        !derived.showApt &&
        !state.query.trim() &&
        !derived.hasSuggestions &&
        !state.error,
      streetInputFocused: state.streetInputFocused,
      suggestions: state.suggestionState.suggestions,
      suggestionMode: state.suggestionState.mode,
      highlightedPlaceId: lookup.highlightedPlaceId,
      manualNoResultsQuery: getManualNoResultsQuery(lookup),
      autocompleteConfigured: isGooglePlacesConfigured,
    },
    actions: {
      changeSearchQuery: afterFailure(actions.onChangeQuery),
      changeStreetNumber: afterFailure(actions.onChangeStreetNumber),
      changeApt: afterFailure(actions.onChangeApt),
      // Both sides need to hear of the street's focus: the focus hook, and the lookup, which keeps
      // its own streetInputFocused. The number and apartment fields report to the focus hook
      // alone.
      focusSearchInput() {
        focus.focused("street");
        actions.onStreetInputFocus();
      },
      blurSearchInput() {
        focus.blurred("street");
        actions.onStreetInputBlur();
      },
      focusStreetNumberInput: () => focus.focused("streetNumber"),
      blurStreetNumberInput: () => focus.blurred("streetNumber"),
      focusAptInput: () => focus.focused("apt"),
      blurAptInput: () => focus.blurred("apt"),
      // Shared by Enter in the fields and the update button. Enter isn't blocked by a disabled
      // button, so validity and a running submit are checked again here; where either forbids it,
      // the inputs are merely dismissed.
      async submitSearchInput() {
        if (derived.valid && !derived.ctaBusy) await actions.onContinue();
        else actions.onDismissInputs();
      },
      selectSuggestion: afterFailure((suggestion: AddressSuggestion) =>
        actions.onSelectSuggestion(suggestion),
      ),
      useCurrentLocation: afterFailure(actions.onUseCurrentLocation),
      enterManually: actions.onEnterManually,
      contactSupport: actions.onContactSupport,
      async requestClose() {
        // An address that is being saved can't be discarded any more.
        if (update.isPending) return;
        // Nothing to lose, so it closes without a question and resolves after the sheet has gone.
        if (!hasChanges) {
          focus.close();
          await onDismiss();
          focus.dismissInputs();
          return;
        }
        // The focus is suspended before the alert appears. "Keep editing" restores it, while
        // "Discard" closes the editor, so the two calls have to stay paired.
        focus.suspend();
        Alert.alert(t`Discard address changes?`, t`Your changes will be lost if you don’t save them.`, [
          { text: t`Keep editing`, style: "cancel", onPress: focus.restore },
          { text: t`Discard`, style: "destructive", onPress: discardChanges },
        ]);
      },
    },
    meta: focus.inputs,
  };
}

/**
 * Taken from the hook's return value, so a renamed state or action shows up as a type error in the
 * components that use it.
 */
export type EmergencyAddressEditor = ReturnType<typeof useEmergencyAddressController>;
