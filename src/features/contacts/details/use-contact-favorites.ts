/*
 * Joins the favourites store to the numbers of one saved contact: both lists of the store are read
 * through selectors, so a change in either builds the items anew.
 */
import { favoritesActions, useFavoritesStore } from "#/src/services/contacts/favorites-store";
import {
  buildContactFavoriteItems,
  type ContactFavoriteItem,
  type PhoneNumberItem,
} from "./phone-number-items";

export function useContactFavorites({
  phoneNumberItems,
  savedContactId,
}: {
  phoneNumberItems: readonly PhoneNumberItem[];
  savedContactId?: string;
}) {
  const favoriteItems = useFavoritesStore((state) => state.favoriteItems);
  const legacyFavoriteIds = useFavoritesStore((state) => state.favoriteIds);
  return {
    favoriteItems: buildContactFavoriteItems({
      contactId: savedContactId,
      favoriteItems,
      legacyFavoriteIds,
      phoneNumberItems,
    }),
    // Without a saved contact there is nothing to attach a favourite to, so the call does nothing.
    onAddFavorite({ rawNumber, label, displayNumber }: ContactFavoriteItem): void {
      if (savedContactId)
        favoritesActions.addFavorite({
          contactId: savedContactId,
          phoneNumber: rawNumber,
          label,
          displayNumber,
        });
    },
    // Works on the contact as a whole, so it takes no number.
    onRemoveFavorite(): void {
      if (savedContactId) favoritesActions.removeContact(savedContactId);
    },
  };
}
