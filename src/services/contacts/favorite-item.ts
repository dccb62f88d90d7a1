import {
  normalizeComparablePhoneNumber,
  normalizePhoneNumberE164,
  toComparablePhoneKey,
} from "#/src/foundation/phone-numbers/phone-number";
import type { MinimalContact } from "#/src/platform/contacts";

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

/** "Mobile", without the place that some favourites name after it. */
export const kindOfNumber = ({ label }: Pick<FavoriteItem, "label">): string | undefined =>
  label?.split(" · ")[0] || undefined;

/** Compares the plain digits as well: in another region, the phone reads the same national number differently. */
const isNumberOf = ({ phoneNumber }: FavoriteItem, value: string): boolean =>
  [toComparablePhoneKey(value), normalizeComparablePhoneNumber(value)].includes(
    toComparablePhoneKey(phoneNumber),
  );

/**
 * The favourites with the numbers that their contacts have now. One whose number is gone takes the contact's number of
 * the same kind, or its only one; it goes where there is none, or where that is a favourite already.
 */
export function withCurrentNumbers(
  items: readonly FavoriteItem[],
  contacts: readonly MinimalContact[],
): FavoriteItem[] {
  const byId = new Map(contacts.map((contact) => [contact.id, contact]));
  const current = items.flatMap((item) => {
    const contact = byId.get(item.contactId);
    if (!contact || contact.phoneNumbers.some((value) => isNumberOf(item, value))) return item;
    const others = items.filter(({ contactId }) => contactId === contact.id);
    const phones = contact.phoneNumbers
      .filter((value) => !others.some((other) => isNumberOf(other, value)))
      .map((phoneNumber) => ({ phoneNumber, label: contact.phoneNumberLabels[phoneNumber] }));
    const kind = kindOfNumber(item)?.toLowerCase();
    const phone =
      phones.find((other) => kindOfNumber(other)?.toLowerCase() === kind) ??
      (contact.phoneNumbers.length === 1 ? phones[0] : undefined);
    return phone ? toFavoriteItem({ contactId: contact.id, ...phone }) : [];
  });
  return withFavorites([], current);
}
