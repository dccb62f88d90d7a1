/*
 * Draws the two headers of the contacts list, one for the tab and one for the picker. Both get the
 * list's own props and hold no state, so a press only calls a callback, and the header changes
 * when the parent passes new props. In the tab, `favoritesEditing` replaces the title and both
 * menus with a single button that ends editing.
 */
import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { CloseButton } from "#/src/design-system/close-button";
import {
  confirmClearAll,
  ListHeaderBar,
  ListHeaderMenu,
  ListTextButton,
  ListTitle,
} from "#/src/design-system/list-header";
import { Text } from "#/src/design-system/text";
import type { MavuContactsListViewProps } from "./contract";

/**
 * Makes one menu item. Texts and handlers are optional in the props, so a missing text becomes an
 * empty one.
 */
const entry = (text: string | undefined, onPress: (() => void) | undefined, enabled = true) => ({
  text: text ?? "",
  enabled,
  // Wrapped so that a missing handler does nothing and the handler gets no arguments from the
  // menu.
  onPress: () => onPress?.(),
});

/** The header of the contacts tab: buttons to add a contact, to invite friends and to manage the favourites. */
export function ContactsHeader({
  headerTitle,
  strings,
  hasFavorites,
  segmentActiveValue,
  favoritesEditing,
  onNewContact,
  onManageFavorites,
  onReferral,
  onFavoritesEditingChange,
  onClearFavorites,
}: MavuContactsListViewProps & { hasFavorites: boolean }) {
  const { t } = useLingui();
  // Hands `onClearFavorites` to the confirmation as its callback instead of calling it directly,
  // since the menu entry alone must not clear anything.
  const clear = () =>
    confirmClearAll(
      {
        clearAllTitle: strings.clearFavoritesTitle ?? "",
        clearAllMessage: strings.clearFavoritesMessage ?? "",
        clearAllConfirm: strings.clearFavoritesConfirm ?? "",
        clearAllCancel: strings.cancel ?? "",
      },
      () => onClearFavorites?.(),
    );
  // Only reports the wish to stop; the header stays in this mode until `favoritesEditing` turns
  // false.
  if (favoritesEditing)
    return (
      <ListHeaderBar>
        <ListTitle>{strings.editFavorites}</ListTitle>
        <ListTextButton
          label={strings.done ?? ""}
          onPress={() => onFavoritesEditingChange?.({ isEditing: false })}
        />
      </ListHeaderBar>
    );
  // Without favourites the edit entry stays in the menu but is disabled. The entry that clears
  // them appears only in the favourites segment, where the user can see what would go.
  return (
    <ListHeaderBar>
      <ListTitle>{headerTitle}</ListTitle>
      <ListHeaderMenu
        icon="plus"
        label={strings.addContactOptions}
        items={[entry(strings.newContact, onNewContact), entry(strings.addFavorite, onManageFavorites)]}
      />
      <ListHeaderMenu
        icon="more-vertical"
        label={strings.moreOptions}
        items={[
          entry(strings.editFavorites, () => onFavoritesEditingChange?.({ isEditing: true }), hasFavorites),
          ...(segmentActiveValue === "favorites" ? [entry(strings.clearAll, clear, hasFavorites)] : []),
          entry(t`Invite friends`, onReferral),
        ]}
      />
    </ListHeaderBar>
  );
}

/** The picker's header: what the contact is picked for, and buttons to close it. */
export const PickerHeader = ({
  headerTitle,
  pickerSubtitle,
  headerCloseButtonVisible,
  headerRightCloseButtonVisible,
  onHeaderClose,
}: MavuContactsListViewProps) => (
  <ListHeaderBar>
    {headerCloseButtonVisible ? (
      <View className="-ml-3">
        <CloseButton onPress={onHeaderClose} />
      </View>
    ) : null}
    <View className="flex-1 py-2">
      <ListTitle>{headerTitle}</ListTitle>
      {pickerSubtitle ? (
        <Text variant="footnoteNormal" className="text-neutral-strong">
          {pickerSubtitle}
        </Text>
      ) : null}
    </View>
    {headerRightCloseButtonVisible ? <CloseButton onPress={onHeaderClose} /> : null}
  </ListHeaderBar>
);
