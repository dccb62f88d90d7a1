import { normalizePhoneNumberE164 } from "#/src/foundation/phone-numbers/phone-number";
import type { ContactDetail, ContactPhone } from "#/src/platform/contacts";
import type { FavoriteItem } from "#/src/services/contacts/favorites-store";

/** The contact's numbers that are not favourites yet, without duplicates. */
export function listFavoriteCandidates(
  { id, phones }: Pick<ContactDetail, "id" | "phones">,
  favoriteItems: readonly FavoriteItem[],
  favoriteIds: readonly string[],
): ContactPhone[] {
  const taken = new Set(
    favoriteItems.filter(({ contactId }) => contactId === id).map(({ phoneNumber }) => phoneNumber),
  );
  const candidates = new Map<string, ContactPhone>();
  for (const [index, phone] of phones.entries()) {
    const number = normalizePhoneNumberE164(phone.value);
    // `favoriteIds` are favourites of former versions: they name only the contact, and mean its first number.
    const isTaken = taken.has(number) || taken.has(phone.value) || (index === 0 && favoriteIds.includes(id));
    if (!isTaken && !candidates.has(number)) candidates.set(number, phone);
  }
  return [...candidates.values()];
}

/** Sorts the favourites by `orderedIds`. Those missing there come last, in their old order. */
export function reorderFavorites(
  items: readonly FavoriteItem[],
  orderedIds: readonly string[],
): FavoriteItem[] {
  const byId = new Map(items.map((item) => [item.id, item]));
  const named = [...new Set(orderedIds)].flatMap((id) => byId.get(id) ?? []);
  return [...named, ...items.filter((item) => !named.includes(item))];
}
