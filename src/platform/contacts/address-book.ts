import type { ContactDetail } from "./contract";

export { useAddressBookStore } from "./address-book-store";

export interface AddressBookContact extends Omit<ContactDetail, "displayName"> {
  starred?: boolean;
}

/** Empty for a contact without any name: each list has its own word for that. */
export function displayNameOf({ firstName, lastName, organizationName }: AddressBookContact): string {
  return [firstName, lastName].filter(Boolean).join(" ") || organizationName;
}
