import type { ContactPhone } from "./contract";

export { useAddressBookStore } from "./address-book-store";

export interface AddressBookContact {
  id: string;
  firstName: string;
  lastName: string;
  organizationName: string;
  imageUri?: string;
  thumbnailUri?: string;
  phones: ContactPhone[];
  starred?: boolean;
}

/** Empty for a contact without any name: each list has its own word for that. */
export function displayNameOf({ firstName, lastName, organizationName }: AddressBookContact): string {
  return [firstName, lastName].filter(Boolean).join(" ") || organizationName;
}
