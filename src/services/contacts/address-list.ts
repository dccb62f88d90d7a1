import { decompose } from "#/packages/core/decompose";
import { toComparablePhoneKey } from "#/src/foundation/phone-numbers/phone-number";
import { type AddressBookContact, displayNameOf } from "#/src/platform/contacts/address-book";

/** What a search looks through. */
export interface Searchable {
  searchText: string;
  digits: string;
}

export interface ListedContact extends AddressBookContact, Searchable {
  displayName: string;
}

/** "Colon" finds "Colón". */
export const simplify = (text: string): string => decompose(text).replace(/\p{M}/gu, "").toLowerCase();

/** "O'Neill" and "J.R." are one word each, with whichever apostrophe. */
const joinWords = (text: string): string => text.replace(/['’‘ʼ`´.]/g, "");

/** A word begins after a blank, and after any other sign: both "Lee-Park" and "Park" find her. */
function toSearchText(names: readonly string[]): string {
  const text = simplify(names.join(" "));
  return ` ${joinWords(text)} ${text.replace(/[^\p{L}\p{N}]+/gu, " ")}`;
}

export const toSearchable = (names: readonly string[], numbers: readonly string[]): Searchable => ({
  searchText: toSearchText(names),
  digits: numbers.map((number) => ` ${toComparablePhoneKey(number)}`).join(""),
});

/** The digits of a query that is a number, else none. */
const toTypedDigits = (query: string): string =>
  /^[\d\s()+.-]+$/.test(query) ? query.replace(/\D/g, "") : "";

/** Typed with the country code or without it. */
const hasDigits = ({ digits }: Searchable, typed: string): boolean =>
  digits.includes(typed) || (typed.startsWith("1") && typed !== "1" && digits.includes(` ${typed.slice(1)}`));

/** Names of these characters alone can be sorted by plain comparison. */
const PLAIN_NAME = /^[a-z\d ]+$/;

/** By name; those without one come last. */
export function listContacts(contacts: readonly AddressBookContact[]): ListedContact[] {
  // On a phone, `compare` is slow, so it is used only where plain comparison isn't enough.
  const { compare } = new Intl.Collator("en");
  return contacts
    .map((contact) => {
      const displayName = displayNameOf(contact);
      const name = displayName.toLowerCase();
      const numbers = contact.phones.map(({ value }) => value);
      const searchable = toSearchable([displayName, contact.organizationName], numbers);
      return { plainName: PLAIN_NAME.test(name) && name, listed: { ...contact, displayName, ...searchable } };
    })
    .sort((a, b) => {
      if (a.plainName && b.plainName && a.plainName !== b.plainName)
        return a.plainName < b.plainName ? -1 : 1;
      const [one, other] = [a.listed.displayName, b.listed.displayName];
      return Number(!one) - Number(!other) || compare(one, other);
    })
    .map(({ listed }) => listed);
}

export const listCallableContacts = (contacts: readonly AddressBookContact[]): ListedContact[] =>
  listContacts(contacts.filter(({ phones }) => phones.length > 0));

/** By the beginnings of words, in any order, or by a part of a number. */
export function search<Item extends Searchable>(items: readonly Item[], query: string): readonly Item[] {
  if (!query.trim()) return items;
  const typed = toTypedDigits(query);
  const words = joinWords(simplify(query)).split(/\s+/).filter(Boolean);
  return items.filter(
    (item) =>
      (typed !== "" && hasDigits(item, typed)) ||
      (words.length > 0 && words.every((word) => item.searchText.includes(` ${word}`))),
  );
}
