import { MavuPermissions } from "#/src/platform/permissions";
import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import {
  type AddressBookContact,
  addressBookActions,
  type ContactDraft,
  displayNameOf,
  useAddressBookStore,
} from "./address-book";
import { type ContactFormRequest, contactFormActions } from "./contact-form-store";
import type { ContactPhone, ContactsModule } from "./contract";
import { deviceRegion } from "./device-region";
import { buildPhoneIndex, findByNumber, type PhoneIndex, suggestContacts } from "./phone-index";
import * as phoneNumbers from "./phone-numbers";
import { rankContacts } from "./ranking";
import { SAMPLE_CONTACTS } from "./sample-contacts";

declare module "#/src/platform/phone" {
  interface PhoneControls {
    contacts: {
      list(): AddressBookContact[];
      /** Answers the new contact's id. */
      add(contact: Partial<ContactDraft> & { phones: ContactPhone[] }): string;
      remove(id: string): void;
      /** Without a list, the contacts the phone came with. */
      reset(contacts?: AddressBookContact[]): void;
      setRegion(region: string): void;
      openForm(request: ContactFormRequest): Promise<void>;
      /** The next contact form cannot be shown. */
      failNextForm(): void;
    };
  }
}

const NONE: AddressBookContact[] = [];

/** The phone keeps the address book to itself until the user lets the app read it. */
function readableContacts(): AddressBookContact[] {
  const status = MavuPermissions.getLastKnownStatuses()?.contacts;
  return status === "granted" || status === "limited" ? useAddressBookStore.getState().contacts : NONE;
}

const findReadable = (id: string) => readableContacts().find((contact) => contact.id === id);

export function createContactsStandIn(): ContactsModule {
  let region = deviceRegion();
  let formFails = false;
  let index: { contacts: AddressBookContact[]; region: string; entries: PhoneIndex } | undefined;

  function phoneIndex(forRegion: string): PhoneIndex {
    const contacts = readableContacts();
    if (index?.contacts !== contacts || index.region !== forRegion)
      index = { contacts, region: forRegion, entries: buildPhoneIndex(contacts, forRegion) };
    return index.entries;
  }

  async function present(request: ContactFormRequest): Promise<void> {
    if (formFails) {
      formFails = false;
      throw new Error("The contact form cannot be shown");
    }
    await contactFormActions.present(request);
  }

  if (HAS_PHONE_CONTROLS)
    exposeControls("contacts", {
      list: () => useAddressBookStore.getState().contacts,
      add: (contact) =>
        addressBookActions.add({ firstName: "", lastName: "", organizationName: "", ...contact }),
      remove: addressBookActions.remove,
      reset: (next = SAMPLE_CONTACTS) => addressBookActions.replaceAll(next),
      setRegion: (next) => {
        region = next;
      },
      openForm: present,
      failNextForm: () => {
        formFails = true;
      },
    });

  return {
    get deviceRegionCode() {
      return region;
    },
    ...phoneNumbers,

    async lookupByPhone(number) {
      const contact = findByNumber(phoneIndex(region || "US"), number, region || "US");
      if (!contact) return null;
      return {
        id: contact.id,
        displayName: displayNameOf(contact),
        phoneNumbers: contact.phones.map(({ value }) => value),
      };
    },
    async getContactDetail(id) {
      const contact = findReadable(id);
      if (!contact) return null;
      const { firstName, lastName, organizationName, imageUri, phones } = contact;
      return {
        id,
        displayName: displayNameOf(contact),
        firstName,
        lastName,
        organizationName,
        imageUri,
        thumbnailUri: imageUri,
        phones,
      };
    },
    async getMinimalContactsByIds(ids) {
      return readableContacts()
        .filter(({ id }) => ids.includes(id))
        .map(({ id, phones }) => ({
          id,
          phoneNumbers: phones.map(({ value }) => value),
          phoneNumberLabels: Object.fromEntries(phones.map(({ value, label }) => [value, label])),
        }));
    },
    async addPhoneNumberToContact(id, number) {
      const contact = findReadable(id);
      if (!contact) return false;
      addressBookActions.update(id, { phones: [...contact.phones, { label: "Mobile", value: number }] });
      return true;
    },

    presentCreateForm: () => present({ mode: "create" }),
    presentCreateFormWithPhone: (phoneNumber) => present({ mode: "create", phoneNumber }),
    presentEditForm: (contactId) => present({ mode: "edit", contactId }),

    getRankedContacts: async (user, limit) => rankContacts(readableContacts(), user, region || "US", limit),
    getDialerContactSuggestions: async (input, forRegion, limit) =>
      suggestContacts(phoneIndex(forRegion), input, limit),
    async warmDialerContactSuggestions(forRegion) {
      phoneIndex(forRegion);
    },
    invalidateDialerContactSuggestions() {
      index = undefined;
    },
  };
}
