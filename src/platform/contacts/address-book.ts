import { create } from "zustand";
import { createJSONStorage, persist } from "zustand/middleware";
import { openKeyValue } from "#/src/platform/key-value";
import type { ContactPhone } from "./contract";
import { SAMPLE_CONTACTS } from "./sample-contacts";

export interface AddressBookContact {
  id: string;
  firstName: string;
  lastName: string;
  organizationName: string;
  imageUri?: string;
  phones: ContactPhone[];
  starred?: boolean;
}

export type ContactDraft = Omit<AddressBookContact, "id">;

const device = openKeyValue("phone.contacts");

/** The phone's contacts, which outlive the app's own data as they do on a phone. */
export const useAddressBookStore = create(
  persist((): { contacts: AddressBookContact[] } => ({ contacts: SAMPLE_CONTACTS }), {
    name: "address-book",
    storage: createJSONStorage(() => ({
      getItem: (key) => device.getString(key) ?? null,
      setItem: (key, value) => device.set(key, value),
      removeItem: (key) => device.remove(key),
    })),
  }),
);

const edit = (change: (contacts: AddressBookContact[]) => AddressBookContact[]) =>
  useAddressBookStore.setState(({ contacts }) => ({ contacts: change(contacts) }));

export const addressBookActions = {
  add(draft: ContactDraft): string {
    const taken = useAddressBookStore.getState().contacts.map(({ id }) => Number(id));
    const id = String(Math.max(0, ...taken) + 1);
    edit((contacts) => [...contacts, { ...draft, id }]);
    return id;
  },
  update(id: string, changes: Partial<ContactDraft>): void {
    edit((contacts) => contacts.map((contact) => (contact.id === id ? { ...contact, ...changes } : contact)));
  },
  remove(id: string): void {
    edit((contacts) => contacts.filter((contact) => contact.id !== id));
  },
  replaceAll(contacts: AddressBookContact[]): void {
    edit(() => contacts);
  },
};

export const findContact = (id: string) =>
  useAddressBookStore.getState().contacts.find((contact) => contact.id === id);

/** Empty for a contact without any name: each list has its own word for that. */
export function displayNameOf({ firstName, lastName, organizationName }: AddressBookContact): string {
  return [firstName, lastName].filter(Boolean).join(" ") || organizationName;
}
