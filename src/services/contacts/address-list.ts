import { type AddressBookContact, displayNameOf } from "#/src/platform/contacts/address-book";

/** What a search looks through. */
export interface Searchable {
  searchText: string;
  digits: string;
}

export interface ListedContact extends AddressBookContact, Searchable {
  displayName: string;
}

const digitsOf = (text: string) => text.replace(/\D/g, "");

/** "Colon" finds "Colón". */
export const simplify = (text: string): string => text.normalize("NFD").replace(/\p{M}/gu, "").toLowerCase();

export const toSearchable = (names: readonly string[], numbers: readonly string[]): Searchable => ({
  searchText: simplify(names.join(" ")),
  digits: numbers.map(digitsOf).join(" "),
});

/** By name; those without one come last. */
export function listContacts(contacts: readonly AddressBookContact[]): ListedContact[] {
  const { compare } = new Intl.Collator();
  return contacts
    .map((contact) => {
      const displayName = displayNameOf(contact);
      const numbers = contact.phones.map(({ value }) => value);
      return { ...contact, displayName, ...toSearchable([displayName, contact.organizationName], numbers) };
    })
    .sort((a, b) => Number(!a.displayName) - Number(!b.displayName) || compare(a.displayName, b.displayName));
}

export const listCallableContacts = (contacts: readonly AddressBookContact[]): ListedContact[] =>
  listContacts(contacts.filter(({ phones }) => phones.length > 0));

/** By the beginnings of words, in any order, or by a part of a number. */
export function search<Item extends Searchable>(items: readonly Item[], query: string): readonly Item[] {
  const words = simplify(query).split(/\s+/).filter(Boolean);
  if (words.length === 0) return items;
  const digits = /^[\d\s()+.-]+$/.test(query) ? digitsOf(query) : "";
  return items.filter(
    (item) =>
      (digits !== "" && item.digits.includes(digits)) ||
      words.every((word) => ` ${item.searchText}`.includes(` ${word}`)),
  );
}
