import { create } from "zustand";
import { createJSONStorage, persist } from "zustand/middleware";
import { openKeyValue } from "#/src/platform/key-value";
import type { AddressBookContact } from "./address-book";
import { SAMPLE_CONTACTS } from "./sample-contacts";

const device = openKeyValue("phone.contacts");

/** The played phone's contacts, which outlive the app's own data as they do on a phone. */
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
