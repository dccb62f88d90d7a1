import { type AddressBookContact, displayNameOf } from "#/src/platform/contacts/address-book";

export interface CallableContact extends AddressBookContact {
  displayName: string;
  /** What a search looks through. */
  searchText: string;
  digits: string;
}

const digitsOf = (text: string) => text.replace(/\D/g, "");

/** "Colon" finds "Colón". */
const simplify = (text: string) => text.normalize("NFD").replace(/\p{M}/gu, "").toLowerCase();

/** Who can be called, by name; those without one come last. */
export function listCallableContacts(contacts: readonly AddressBookContact[]): CallableContact[] {
  const { compare } = new Intl.Collator();
  return contacts
    .filter(({ phones }) => phones.length > 0)
    .map((contact) => {
      const displayName = displayNameOf(contact);
      return {
        ...contact,
        displayName,
        searchText: simplify(`${displayName} ${contact.organizationName}`),
        digits: contact.phones.map(({ value }) => digitsOf(value)).join(" "),
      };
    })
    .sort((a, b) => Number(!a.displayName) - Number(!b.displayName) || compare(a.displayName, b.displayName));
}

/** By the beginnings of names, in any order, or by a part of a number. */
export function searchContacts(
  contacts: readonly CallableContact[],
  query: string,
): readonly CallableContact[] {
  const words = simplify(query).split(/\s+/).filter(Boolean);
  if (words.length === 0) return contacts;
  const digits = /^[\d\s()+.-]+$/.test(query) ? digitsOf(query) : "";
  return contacts.filter(
    (contact) =>
      (digits !== "" && contact.digits.includes(digits)) ||
      words.every((word) => ` ${contact.searchText}`.includes(` ${word}`)),
  );
}
