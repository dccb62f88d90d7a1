import { isAllowed, MavuPermissions } from "#/src/platform/permissions";
import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import { type AddressBookContact, useAddressBookStore } from "./address-book";
import { addressBookActions, type ContactDraft } from "./address-book-actions";
import { type ContactFormRequest, contactFormActions } from "./contact-form-store";
import { createContactsModule } from "./contacts-module";
import type { ContactPhone, ContactsModule } from "./contract";
import { deviceRegion } from "./device-region";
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
  return isAllowed(MavuPermissions.getLastKnownStatuses()?.contacts)
    ? useAddressBookStore.getState().contacts
    : NONE;
}

export function createContacts(): ContactsModule {
  let region = deviceRegion();
  let formFails = false;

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

  return createContactsModule({
    region: () => region,
    read: async () => readableContacts(),
    async addNumber({ id, phones }, value) {
      addressBookActions.update(id, { phones: [...phones, { label: "Mobile", value }] });
      return true;
    },
    presentCreateForm: (phoneNumber) => present({ mode: "create", phoneNumber }),
    presentEditForm: (contactId) => present({ mode: "edit", contactId }),
  });
}
