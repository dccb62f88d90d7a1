import { expect, it } from "vitest";
import type { AddressBookContact } from "#/src/platform/contacts/address-book";
import { listCallableContacts, search } from "./address-list";

const contact = (id: string, name: string, number?: string): AddressBookContact => {
  const [firstName = "", lastName = ""] = name.split(" ");
  const phones = number ? [{ label: "", value: number }] : [];
  return { id, firstName, lastName, organizationName: "", phones };
};

const contacts = listCallableContacts([
  contact("nameless", "", "(212) 555-0101"),
  contact("ben", "Ben Okafor", "+1 718-555-0177"),
  contact("unreachable", "Ada Nobody"),
  contact("beatriz", "Beatriz Colón", "(787) 234-0155"),
  contact("alvaro", "Álvaro Benitez", "(646) 555-0119"),
]);

const ids = (query: string) => search(contacts, query).map(({ id }) => id);

it.each([
  ["", ["alvaro", "beatriz", "ben", "nameless"]],
  ["ben", ["alvaro", "ben"]],
  ["colon bea", ["beatriz"]],
  ["enitez", []],
  ["718 555", ["ben"]],
  ["5550101", ["nameless"]],
])("finds whom somebody means by %j", (query, found) => expect(ids(query)).toEqual(found));
