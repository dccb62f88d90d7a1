import { createKeptStore } from "#/src/foundation/storage/kept-store";
import type { MinimalContact } from "#/src/platform/contacts";
import {
  createFavoriteId,
  type FavoriteInput,
  type FavoriteItem,
  toFavoriteItem,
  withCurrentNumbers,
  withFavorites,
} from "./favorite-item";
import { FAVORITES_VERSION, importLegacyFavorites } from "./legacy-favorites";

export type { FavoriteInput, FavoriteItem };
export { createFavoriteId };

interface FavoritesState {
  /** In the user's order. */
  favoriteItems: FavoriteItem[];
  /** Older favourites, which name a whole contact until its numbers are known. */
  favoriteIds: string[];
}

const initialState: FavoritesState = { favoriteItems: [], favoriteIds: [] };

function migrate(stored: unknown): FavoritesState {
  if (typeof stored !== "object" || stored === null) return initialState;
  const { favoriteItems, favoriteIds } = stored as Partial<FavoritesState>;
  return {
    favoriteItems: Array.isArray(favoriteItems) ? favoriteItems.map(toFavoriteItem) : [],
    favoriteIds: Array.isArray(favoriteIds) ? favoriteIds : [],
  };
}

importLegacyFavorites();

export const useFavoritesStore = createKeptStore("favorites", () => initialState, {
  version: FAVORITES_VERSION,
  migrate,
});

const set = useFavoritesStore.setState;

/** A contact as a whole, or one of its numbers. */
type Favorite = string | FavoriteInput;

const idOf = (favorite: Favorite): string =>
  typeof favorite === "string" ? favorite : createFavoriteId(favorite.contactId, favorite.phoneNumber);

const isFavorite = (favorite: Favorite): boolean => {
  const { favoriteIds, favoriteItems } = useFavoritesStore.getState();
  return typeof favorite === "string"
    ? favoriteIds.includes(favorite)
    : favoriteItems.some(({ id }) => id === idOf(favorite));
};

export const favoritesActions = {
  addFavorite(favorite: Favorite): void {
    if (isFavorite(favorite)) return;
    set(({ favoriteIds, favoriteItems }) =>
      typeof favorite === "string"
        ? { favoriteIds: [...favoriteIds, favorite] }
        : { favoriteItems: [...favoriteItems, toFavoriteItem(favorite)] },
    );
  },

  removeFavorite: (id: string) =>
    set(({ favoriteIds, favoriteItems }) => ({
      favoriteIds: favoriteIds.filter((other) => other !== id),
      favoriteItems: favoriteItems.filter((item) => item.id !== id),
    })),

  /** All numbers of the contact, also those that it no longer has. */
  removeContact: (contactId: string) =>
    set(({ favoriteIds, favoriteItems }) => ({
      favoriteIds: favoriteIds.filter((id) => id !== contactId),
      favoriteItems: favoriteItems.filter((item) => item.contactId !== contactId),
    })),

  toggleFavorite(favorite: Favorite): void {
    if (isFavorite(favorite)) favoritesActions.removeFavorite(idOf(favorite));
    else favoritesActions.addFavorite(favorite);
  },

  setItems: (favoriteItems: FavoriteItem[]) => set({ favoriteItems }),
  setIds: (favoriteIds: string[]) => set({ favoriteIds }),

  /** Turns the older favourites among these contacts into their first numbers. */
  hydrateLegacyFavorites(contacts: readonly MinimalContact[]): void {
    const { favoriteIds, favoriteItems } = useFavoritesStore.getState();
    if (favoriteIds.length === 0) return;
    const byId = new Map(contacts.map((contact) => [contact.id, contact]));
    const found = favoriteIds.flatMap((contactId) => {
      const contact = byId.get(contactId);
      const phoneNumber = contact?.phoneNumbers[0];
      if (!contact || !phoneNumber) return [];
      return toFavoriteItem({ contactId, phoneNumber, label: contact.phoneNumberLabels[phoneNumber] });
    });
    if (found.length === 0) return;
    const resolved = new Set(found.map(({ contactId }) => contactId));
    set({
      favoriteItems: withFavorites(favoriteItems, found),
      favoriteIds: favoriteIds.filter((contactId) => !resolved.has(contactId)),
    });
  },

  /** After a change to the address book. */
  updateNumbers(contacts: readonly MinimalContact[]): void {
    const { favoriteItems } = useFavoritesStore.getState();
    const current = withCurrentNumbers(favoriteItems, contacts);
    const isSame =
      current.length === favoriteItems.length && current.every((item, at) => item === favoriteItems[at]);
    if (!isSame) set({ favoriteItems: current });
  },

  clear: () => set(initialState),
};

/** For the debug override of the contacts tab. */
export const MOCK_FAVORITE_IDS: readonly string[] = ["c1", "c2", "c5", "c7", "c10"];
