/*
 * Manages the favourites of the contacts tab: adding through the contact picker, calling, opening
 * details, reordering and removing. The items live in the favourites store, and the hook itself
 * keeps only whether they are being edited. To add one, openManageFavorites hands addPicked to the
 * picker, which looks up the contact, filters its numbers and stores one through addNumber.
 * Handlers that run after an await or a store change read the store directly, as the values of
 * their render may be out of date.
 */
import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { Alert } from "#/src/design-system/alert";
import { isPressInDoubt, READ_MS } from "#/src/design-system/stray-presses";
import { toast } from "#/src/design-system/toast";
import { CallKind, startCall } from "#/src/features/calls";
import { getLogger } from "#/src/foundation/logger";
import type { ContactsSegment } from "#/src/foundation/navigation-memory";
import {
  formatForDisplay,
  normalizePhoneNumberE164,
  ownRegion,
} from "#/src/foundation/phone-numbers/phone-number";
import { type ContactDetail, type ContactPhone, MavuContactsModule } from "#/src/platform/contacts";
import { FavoriteToastTitle } from "#/src/services/contacts/favorite-toast-title";
import { favoritesActions, useFavoritesStore } from "#/src/services/contacts/favorites-store";
import { type PickedContact, setContactsModalConfig } from "../picker/config";
import { listFavoriteCandidates, reorderFavorites } from "./favorites-order";

const logger = getLogger("contacts-favorites");

/**
 * Gives the label and the number with a space between them, or the number alone when the label is
 * empty.
 */
function formatOption({ label, value }: ContactPhone): string {
  const number = formatForDisplay(value, ownRegion(), {
    onNativeFormatError: (error) => logger.debug("favorite phone option formatting failed", { error }),
  });
  return [label, number].filter(Boolean).join(" ");
}

interface ContactsFavoritesOptions {
  openContactsModal: () => void;
  pushToDetail: (target: { phoneNumber: string; contactId: string }) => void;
  setActiveSegment: (segment: ContactsSegment) => void;
}

export function useContactsFavorites({
  openContactsModal,
  pushToDetail,
  setActiveSegment,
}: ContactsFavoritesOptions) {
  const { t } = useLingui();
  const favoriteItems = useFavoritesStore((state) => state.favoriteItems);
  const favoriteIds = useFavoritesStore((state) => state.favoriteIds);
  const [isFavoritesEditing, setIsFavoritesEditing] = useState(false);

  // Stores two forms of the same raw value, one normalised and one for display, then shows the
  // favourites' segment so that the user sees the new entry.
  const addNumber = (contactId: string, { label, value }: ContactPhone, name: string) => {
    const displayNumber = formatForDisplay(value, ownRegion(), {
      onNativeFormatError: (error) => logger.debug("favorite phone display formatting failed", { error }),
    });
    const phoneNumber = normalizePhoneNumberE164(value);
    favoritesActions.addFavorite({ contactId, phoneNumber, label, displayNumber });
    setActiveSegment("favorites");
    toast.success(<FavoriteToastTitle action="added" name={name} />);
  };

  /** Answers false to keep the picker open for another choice. */
  const addPicked = async (picked: PickedContact, { close }: { close: () => void }): Promise<boolean> => {
    // Shows the reason and answers false in one step, so each refusal leaves the picker open.
    const refuse = (reason: string) => {
      toast.error(reason);
      return false;
    };
    let contact: ContactDetail | null;
    try {
      contact = await MavuContactsModule.getContactDetail(picked.id);
    } catch (error) {
      logger.warn("favorite contact detail lookup failed", { contactId: picked.id, error });
      return refuse(t`Could not add favorite`);
    }
    // Covers both a contact that was not found and one without numbers.
    if (!contact?.phones.length) return refuse(t`Contact has no phone number`);

    const { id, displayName, firstName, lastName } = contact;
    // Read after the await and not taken from the render: the picker holds on to this function
    // while the store may change, and old items could offer a number that has since been added.
    const stored = useFavoritesStore.getState();
    const [first, ...others] = listFavoriteCandidates(contact, stored.favoriteItems, stored.favoriteIds);
    if (!first) return refuse(t`Contact is already in favorites`);
    // Falls through on empty text as well: no displayName, firstName "Ana" and an empty lastName
    // give "Ana". With no names at all, the picker's own name is used.
    const name = displayName || [firstName, lastName].filter(Boolean).join(" ") || picked.name;
    // With a single candidate there is nothing to choose, so it is added directly and true is
    // returned.
    if (others.length === 0) {
      addNumber(id, first, name);
      return true;
    }
    // The alert does not hold up this function, which answers false straight away. The picker
    // therefore stays open behind the alert; choosing a number adds it and closes the picker,
    // while cancelling returns the user to it.
    Alert.alert(t`Add Favorite`, t`Choose a phone number`, [
      { text: t`Cancel`, style: "cancel" },
      ...[first, ...others].map((phone) => ({
        text: formatOption(phone),
        onPress: () => {
          addNumber(id, phone, name);
          close();
        },
      })),
    ]);
    return false;
  };

  // Ends editing too, since no items are left to edit.
  const handleClearFavorites = () => {
    favoritesActions.clear();
    setIsFavoritesEditing(false);
  };

  return {
    favoriteIds,
    favoriteItems,
    favorites: favoriteItems,
    isFavoritesEditing,
    setIsFavoritesEditing,
    toggleFavorite: favoritesActions.toggleFavorite,
    removeFavorite: favoritesActions.removeFavorite,

    handleFavoritePress(phoneNumber: string): void {
      // A press starts a call at once with no confirmation, so one that is in doubt is dropped.
      if (!isPressInDoubt(READ_MS)) void startCall(CallKind.Relay, phoneNumber, "contacts-favorites");
    },
    handleFavoriteInfoPress: (contactId: string, phoneNumber: string) =>
      pushToDetail({ phoneNumber, contactId }),
    handleFavoriteDelete(id: string): void {
      favoritesActions.removeFavorite(id);
      // favoriteItems from this render still contains the deleted item, so the store is asked
      // whether that was the last one.
      if (useFavoritesStore.getState().favoriteItems.length === 0) setIsFavoritesEditing(false);
    },
    handleFavoritesReorder(orderedIds: readonly string[]): void {
      // An empty order is ignored, and the stored items stay as they are.
      if (orderedIds.length > 0) favoritesActions.setItems(reorderFavorites(favoriteItems, orderedIds));
    },
    handleClearFavorites,
    confirmClearFavorites: () =>
      Alert.alert(t`Clear Favorites?`, t`This will remove all favorite contacts.`, [
        { text: t`Cancel`, style: "cancel" },
        { text: t`Clear All`, style: "destructive", onPress: handleClearFavorites },
      ]),
    openManageFavorites(): void {
      // The config is set before the modal opens, so that its texts and callback are in place by
      // then.
      setContactsModalConfig({
        title: t`Contacts`,
        subtitle: t`Choose a contact to add to favorites`,
        closeButtonPlacement: "right",
        onContactPress: addPicked,
      });
      openContactsModal();
    },
  };
}
