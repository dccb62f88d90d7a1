import type { AddressBookContact } from "./address-book";
import { useAddressBookStore } from "./address-book-store";

export type ContactDraft = Omit<AddressBookContact, "id">;

const edit = (change: (contacts: AddressBookContact[]) => AddressBookContact[]) =>
  useAddressBookStore.setState(({ contacts }) => ({ contacts: change(contacts) }));

export const addressBookActions = {
  add(draft: ContactDraft): string {
    const taken = useAddressBookStore.getState().contacts.map(({ id }) => Number(id.replace(/\D/g, "")));
    const id = `c${Math.max(0, ...taken) + 1}`;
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
