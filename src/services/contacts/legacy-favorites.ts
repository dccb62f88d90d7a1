import { storeStorage } from "#/src/foundation/storage/store-storage";
import { readLegacyState, readPersistedState } from "#/src/foundation/storage/stored-state";
import { type FavoriteInput, toFavoriteItem, withFavorites } from "./favorite-item";

const FAVORITES_KEY = "mavu.store.favorites";
export const FAVORITES_VERSION = 2;

const IMPORTED_KEY = "mavu.store.favorites.legacy-imported";
const FORMER_FAVORITES_KEY = "quendo-favorites-storage";

const isFilledList = (value: unknown): value is unknown[] => Array.isArray(value) && value.length > 0;

function readLegacyQuendoFavoriteRows(): unknown[] {
  const { sortedFavorites, favorites } = readLegacyState(FORMER_FAVORITES_KEY) ?? {};
  if (isFilledList(sortedFavorites)) return sortedFavorites;
  return Array.isArray(favorites) ? favorites : [];
}

function toFavoriteInputFromLegacyContact(row: unknown): FavoriteInput | null {
  if (typeof row !== "object" || row === null) return null;
  const read = (field: string): string | undefined => {
    const value = (row as Record<string, unknown>)[field];
    return (typeof value === "string" && value.trim()) || undefined;
  };
  const contactId = read("contactId");
  const displayNumber = read("number");
  const phoneNumber = read("digits") ?? displayNumber;
  if (!contactId || !phoneNumber) return null;
  return { contactId, phoneNumber, label: read("label"), displayNumber };
}

/** Takes over the favourites that a former install left on this phone, once and for its first user only. */
export function importLegacyFavorites(): void {
  if (readPersistedState(IMPORTED_KEY)?.imported === true) return;
  const { favoriteItems, favoriteIds } = readPersistedState(FAVORITES_KEY) ?? {};
  const rows = isFilledList(favoriteItems) || isFilledList(favoriteIds) ? [] : readLegacyQuendoFavoriteRows();
  if (rows.length > 0) {
    const inputs = rows.map(toFavoriteInputFromLegacyContact).filter((input) => input !== null);
    const state = { favoriteItems: withFavorites([], inputs.map(toFavoriteItem)), favoriteIds: [] };
    storeStorage.set(FAVORITES_KEY, JSON.stringify({ state, version: FAVORITES_VERSION }));
  }
  storeStorage.set(IMPORTED_KEY, JSON.stringify({ state: { imported: true }, version: 1 }));
}
