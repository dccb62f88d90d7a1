import { expect, it } from "vitest";
import type { AddressBookContact } from "#/src/platform/contacts/address-book";
import { listCallableContacts, listContacts, search } from "./address-list";

const contact = (id: string, name: string, number?: string): AddressBookContact => {
  const [firstName = "", lastName = ""] = name.split(" ");
  const phones = number ? [{ label: "", value: number }] : [];
  return { id, firstName, lastName, organizationName: "", phones };
};

const contacts = listCallableContacts([
  { ...contact("nameless", "", "(212) 555-0101"), firstName: " " },
  contact("ben", "Ben Okafor", "+1 718-555-0177"),
  contact("unreachable", "Ada Nobody"),
  contact("beatriz", "Beatriz Colón", "(787) 234-0155"),
  contact("grace", "Grace Abernathy-Montgomery", "(317) 555-0142"),
  contact("granny", "❤️Granny", "(503) 555-0190"),
  contact("neill", "Sean O’Neill", "(914) 555-0116"),
  contact("alvaro", "Álvaro Benitez", "(646) 555-0119"),
]);

const ids = (query: string) => search(contacts, query).map(({ id }) => id);

it.each([
  ["", ["granny", "alvaro", "beatriz", "ben", "grace", "neill", "nameless"]],
  ["ben", ["alvaro", "ben"]],
  ["colon bea", ["beatriz"]],
  ["enitez", []],
  ["718 555", ["ben"]],
  ["5550101", ["nameless"]],
  ["+16465550119", ["alvaro"]],
  ["+1 (718", ["ben"]],
  ["o'neill", ["neill"]],
  ["ONeill", ["neill"]],
  ["montgomery", ["grace"]],
  ["abernathy-m", ["grace"]],
  ["granny", ["granny"]],
  ["❤️", ["granny"]],
  ["'", []],
])("finds whom somebody means by %j", (query, found) => expect(ids(query)).toEqual(found));

it("lists plain and other names in one alphabetical order", () => {
  const names = ["10 Street", "Ann Lee", "Ann-Marie", "Anna", "Łucja", "LUCY", "Núñez", "Nunezz", "Zoë"];
  const listed = listContacts(names.toReversed().map((name) => contact(name, name)));
  expect(listed.map(({ id }) => id)).toEqual(names);
});
