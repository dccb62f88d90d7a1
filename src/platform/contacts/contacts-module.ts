import type { AddressBookContact } from "./address-book";
import { displayNameOf } from "./address-book";
import type { ContactsModule } from "./contract";
import { buildPhoneIndex, createNumberFinder, type PhoneIndex, suggestContacts } from "./phone-index";
import * as phoneNumbers from "./phone-numbers";
import { rankContacts } from "./ranking";

/** What differs between the phone's address book and the one that is played in a browser. */
interface AddressBookSource {
  region(): string;
  /** All that the app may read now; the same list as long as nothing has changed. */
  read(): Promise<AddressBookContact[]>;
  addNumber(contact: AddressBookContact, number: string): Promise<boolean>;
  presentCreateForm(number?: string): Promise<void>;
  presentEditForm(id: string): Promise<void>;
}

export function createContactsModule(source: AddressBookSource): ContactsModule {
  let index: { contacts: AddressBookContact[]; region: string; entries: Promise<PhoneIndex> } | undefined;
  const ownRegion = () => source.region() || "US";

  const readBook = (contacts: AddressBookContact[]) => ({
    contacts,
    byId: new Map(contacts.map((contact) => [contact.id, contact])),
    findByNumber: createNumberFinder(contacts),
  });
  let book: ReturnType<typeof readBook> | undefined;
  async function addressBook() {
    const contacts = await source.read();
    if (book?.contacts !== contacts) book = readBook(contacts);
    return book;
  }

  async function phoneIndex(region: string): Promise<PhoneIndex> {
    const contacts = await source.read();
    if (index?.contacts !== contacts || index.region !== region)
      index = { contacts, region, entries: buildPhoneIndex(contacts, region) };
    return index.entries;
  }
  const find = async (id: string) => (await addressBook()).byId.get(id);

  return {
    get deviceRegionCode() {
      return source.region();
    },
    ...phoneNumbers,

    async lookupByPhone(number) {
      const contact = (await addressBook()).findByNumber(number, ownRegion());
      if (!contact) return null;
      return {
        id: contact.id,
        displayName: displayNameOf(contact),
        phoneNumbers: contact.phones.map(({ value }) => value),
      };
    },
    async getContactDetail(id) {
      const contact = await find(id);
      if (!contact) return null;
      const { firstName, lastName, organizationName, imageUri, thumbnailUri = imageUri, phones } = contact;
      const displayName = displayNameOf(contact);
      return { id, displayName, firstName, lastName, organizationName, imageUri, thumbnailUri, phones };
    },
    async getMinimalContactsByIds(ids) {
      return (await source.read())
        .filter(({ id }) => ids.includes(id))
        .map(({ id, phones }) => ({
          id,
          phoneNumbers: phones.map(({ value }) => value),
          phoneNumberLabels: Object.fromEntries(phones.map(({ value, label }) => [value, label])),
        }));
    },
    async addPhoneNumberToContact(id, number) {
      const contact = await find(id);
      return contact ? source.addNumber(contact, number) : false;
    },

    presentCreateForm: () => source.presentCreateForm(),
    presentCreateFormWithPhone: (number) => source.presentCreateForm(number),
    presentEditForm: (id) => source.presentEditForm(id),

    getRankedContacts: async (user, limit) => rankContacts(await source.read(), user, ownRegion(), limit),
    getDialerContactSuggestions: async (input, region, limit) =>
      suggestContacts(await phoneIndex(region), input, region, limit),
    async warmDialerContactSuggestions(region) {
      await phoneIndex(region);
    },
    // Nothing to do: each new list of contacts gets an index of its own.
    invalidateDialerContactSuggestions() {},
  };
}
