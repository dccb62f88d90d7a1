/*
 * Lays out the emergency address form: the heading with its close button, the street field with
 * errors and suggestions below it, then the street number, the apartment and the update button. It
 * holds no form state of its own. The editor passed in supplies values and actions, and its parts
 * are spread into the field components, which decide for themselves whether to appear. The layout
 * of the suggestion list is measured to limit its height and to tell when the footer has to make
 * way.
 */
import { useLingui } from "@lingui/react/macro";
import { useRef } from "react";
import { View } from "react-native";
import { Icon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Text } from "#/src/design-system/text";
import { KeyboardAwareScrollView, PRESS_KEEPS_FOCUS } from "#/src/platform/keyboard";
import { AutocompleteNote } from "../autocomplete-note";
import { AddressSuggestionList } from "../suggestion-list";
import { AptField, CurrentLocationRow, ErrorLine, StreetField, StreetNumberField } from "./fields";
import { UpdateButton } from "./update-button";
import type { EmergencyAddressEditor } from "./use-emergency-address-controller";
import { useListRoom } from "./use-list-room";

/**
 * Used twice, as padding after the last field and as the distance kept from the keyboard. The
 * update button lies over the scroll view instead of below it, so without this room it could cover
 * the last field.
 */
const BOTTOM_ROOM = 112;

interface EmergencyAddressScreenProps {
  /**
   * Created by the parent and not here, so what was typed outlives this component when the sheet's
   * content is taken down.
   */
  editor: EmergencyAddressEditor;
  /**
   * False until the sheet has fully opened; the close button is disabled for that long.
   */
  closeReady: boolean;
}

/** Finds and registers another emergency address. It starts empty, whatever is registered. */
export function EmergencyAddressScreen({ editor, closeReady }: EmergencyAddressScreenProps) {
  const { state, actions } = editor;
  // Points at the wrapper around the list rather than the list itself, so there is a view to
  // measure whatever the list shows.
  const list = useRef<View>(null);
  const { isFooterHidden, maxHeight, measureList } = useListRoom(list, editor);
  // Taps that a child handles go through while the keyboard is open. Without "handled", the first
  // tap on a suggestion would only close the keyboard, and a second would be needed to choose it.
  return (
    <View testID="settings.emergency-address.edit-sheet" className="flex-1">
      <KeyboardAwareScrollView
        bottomOffset={BOTTOM_ROOM}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={{ paddingTop: 32, paddingHorizontal: 16, paddingBottom: BOTTOM_ROOM }}
      >
        <Header closeReady={closeReady} onClose={actions.requestClose} />
        <View className="mt-6 gap-3">
          <View className="gap-1">
            <StreetField {...editor} />
            <ErrorLine {...editor} />
            <CurrentLocationRow {...editor} />
            <View ref={list} onLayout={measureList}>
              <AddressSuggestionList
                suggestions={state.suggestions}
                mode={state.suggestionMode}
                variant="compact"
                maxHeight={maxHeight}
                noResultsValue={state.manualNoResultsQuery}
                selectedPlaceId={state.highlightedPlaceId}
                onSelect={actions.selectSuggestion}
                onEnterManually={actions.enterManually}
                onContactSupport={actions.contactSupport}
                testID="settings.emergency-address.suggestion"
              />
            </View>
            <AutocompleteNote />
          </View>
          <StreetNumberField {...editor} />
          <AptField {...editor} />
        </View>
      </KeyboardAwareScrollView>
      {isFooterHidden ? null : <UpdateButton {...editor} />}
    </View>
  );
}

/**
 * The close button only asks to close. The editor decides whether that happens at once, after a
 * question, or not at all while an address is being saved.
 */
function Header({ closeReady, onClose }: { closeReady: boolean; onClose: () => void }) {
  const { t } = useLingui();
  return (
    <View {...PRESS_KEEPS_FOCUS} className="flex-row items-start justify-between gap-3">
      <Text
        role="heading"
        variant="ppmoriTitleNormal"
        maxFontSize={26}
        className="flex-1 text-neutral-strongest"
      >
        {t`What is your\nhome address?`}
      </Text>
      <IconButton
        variant="naked"
        size="md"
        disabled={!closeReady}
        accessibilityLabel={t`Close`}
        accessibilityHint={t`Closes emergency address editing`}
        onPress={onClose}
        testID="settings.emergency-address.close"
      >
        <Icon name="x" className="size-6 text-icon-neutral-strong" />
      </IconButton>
    </View>
  );
}
