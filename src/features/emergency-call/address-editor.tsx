/*
 * Lets the user type another address for the emergency call and pick a suggestion or confirm the
 * text. The street field, the list and the confirm button share the provider's state and actions,
 * while the field's ref comes from its meta part so that the editor can focus it. A search without
 * results swaps the list for a card that offers the address on file.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import { useEffect } from "react";
import { View } from "react-native";
import { Button } from "#/src/design-system/button";
import { MavuIcon } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import {
  ADDRESS_SUGGESTION_MIN_ROW_HEIGHT,
  AddressSuggestionList,
  AutocompleteNote,
  StreetAddressInput,
} from "#/src/features/address";
import { useKeyboardHeight } from "#/src/platform/keyboard";
import { useWindowSize } from "#/src/platform/window";
import { ADDRESS_SUGGESTIONS_MAX_HEIGHT } from "./e911-emergency-location-constants";
import { E911NoResultsCard } from "./no-results-card";
import { useE911EmergencyLocation } from "./provider";

/** The height of the title, the field and the button, which must stay visible above the keyboard. */
const ROOM_AROUND_LIST = 272;

function useListHeight(): number {
  // The keyboard takes its share of the window, so the list shrinks as the keyboard rises. A
  // window of 800 with a keyboard of 300 leaves 228, which is cut to 180; a window of 667 with a
  // keyboard of 260 leaves 135.
  const room = useWindowSize().height - useKeyboardHeight() - ROOM_AROUND_LIST;
  // The lower bound is applied last and wins, so one row stays visible even if the room is
  // negative, as with 480 - 250 - 272 = -42.
  return Math.max(ADDRESS_SUGGESTION_MIN_ROW_HEIGHT, Math.min(ADDRESS_SUGGESTIONS_MAX_HEIGHT, room));
}

export function E911AddressEditor() {
  const { state, actions, meta } = useE911EmergencyLocation();
  const { streetInputRef } = meta;
  const listHeight = useListHeight();
  useEffect(() => {
    // The timer puts the focus off until the current work, including this mount, is done. The
    // cleanup cancels it if the editor closes first.
    const timer = setTimeout(() => streetInputRef.current?.focus());
    return () => clearTimeout(timer);
  }, [streetInputRef]);

  return (
    <View testID="call.preflight.emergency-location.edit-sheet" className="gap-3">
      <View className="gap-1">
        <StreetField />
        {state.editorError ? (
          <Text
            variant="caption1Normal"
            maxFontSize={18}
            accessibilityLiveRegion="polite"
            className="px-1 text-danger-stronger"
          >
            {state.editorError}
          </Text>
        ) : null}
      </View>
      {state.manualNoResultsQuery ? (
        <E911NoResultsCard />
      ) : (
        <AddressSuggestionList
          suggestions={state.suggestions}
          mode={state.suggestionMode}
          variant="compact"
          maxHeight={listHeight}
          noResultsValue={null}
          selectedPlaceId={state.highlightedPlaceId}
          onSelect={actions.selectSuggestion}
          onEnterManually={actions.enterManually}
          onContactSupport={actions.contactSupport}
          testID="call.preflight.emergency-location.edit.suggestion"
        />
      )}
      <AutocompleteNote />
      <ConfirmButton />
    </View>
  );
}

/**
 * The button for the address on file shows only while the field is empty, so it appears once the
 * user has deleted the text. Submitting from the keyboard runs the same action as the confirm
 * button.
 */
function StreetField() {
  const { t } = useLingui();
  const { state, actions, meta } = useE911EmergencyLocation();
  const text = state.streetInputValue;
  return (
    <StreetAddressInput
      ref={meta.streetInputRef}
      value={text}
      onChangeText={actions.changeSearchQuery}
      maxFontSize={22}
      onFocus={actions.focusSearchInput}
      onBlur={actions.blurSearchInput}
      onSubmit={actions.submitSearchInput}
      testID="call.preflight.emergency-location.edit.street"
    >
      {text ? null : (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t`Use address on file`}
          accessibilityHint={t`Returns to your registered emergency address`}
          hitSlop={8}
          onPress={actions.useAddressOnFile}
          testID="call.preflight.emergency-location.edit.revert"
          className="mr-2 size-10 items-center justify-center rounded-full active:opacity-60"
        >
          <MavuIcon name="reset" size={20} className="text-icon-brand-strong" />
        </Pressable>
      )}
    </StreetAddressInput>
  );
}

/**
 * Needs a valid entry and no work in progress. While busy it is both disabled and loading; with an
 * invalid entry it is only disabled.
 */
function ConfirmButton() {
  const { t } = useLingui();
  const { state, actions } = useE911EmergencyLocation();
  return (
    <Button
      size="lg"
      disabled={!state.editorValid || state.editorBusy}
      loading={state.editorBusy}
      accessibilityHint={t`Uses this address for the emergency call`}
      onPress={actions.submitSearchInput}
      testID="call.preflight.emergency-location.edit.continue"
    >
      <Text
        variant="body2High"
        numberOfLines={1}
        adjustsFontSizeToFit
        minimumFontScale={0.85}
        maxFontSize={22}
      >
        <Trans>Confirm</Trans>
      </Text>
    </Button>
  );
}
