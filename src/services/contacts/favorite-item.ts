import { normalizePhoneNumberE164 } from "#/src/foundation/phone-numbers/phone-number";

/** One number of one contact. */
export interface FavoriteItem {
  id: string;
  contactId: string;
  /** In E.164 form where it can be written so. */
  phoneNumber: string;
  label?: string;
  displayNumber?: string;
}

export type FavoriteInput = Omit<FavoriteItem, "id">;

export const createFavoriteId = (contactId: string, phoneNumber: string): string =>
  `${contactId}:${normalizePhoneNumberE164(phoneNumber)}`;

export const toFavoriteItem = (input: FavoriteInput): FavoriteItem => ({
  ...input,
  phoneNumber: normalizePhoneNumberE164(input.phoneNumber),
  id: createFavoriteId(input.contactId, input.phoneNumber),
});

/** Adds the items that the list doesn't hold yet. */
export function withFavorites(
  items: readonly FavoriteItem[],
  added: readonly FavoriteItem[],
): FavoriteItem[] {
  const byId = new Map(items.map((item) => [item.id, item]));
  for (const item of added) if (!byId.has(item.id)) byId.set(item.id, item);
  return [...byId.values()];
}
