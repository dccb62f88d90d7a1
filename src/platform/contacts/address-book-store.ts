import { create } from "zustand";
import type { AddressBookContact } from "./address-book";

/** What the phone has let the app read of its contacts. */
export const useAddressBookStore = create<{ contacts: AddressBookContact[] }>()(() => ({ contacts: [] }));
