import { appState } from "#/src/platform/app-state";
import type { Subscription } from "#/src/platform/subscription";
import { useAddressBookStore } from "./address-book-store";
import type { ContactDetail } from "./contract";

export { useAddressBookStore };

export interface AddressBookContact extends Omit<ContactDetail, "displayName"> {
  starred?: boolean;
}

/** Empty for a contact without any name: each list has its own word for that. */
export function displayNameOf({ firstName, lastName, organizationName }: AddressBookContact): string {
  return `${firstName} ${lastName}`.trim() || organizationName.trim();
}

/** Runs `look` whenever the phone's contacts may have changed. */
export function onContactsChange(look: () => void): Subscription {
  const stopFollowing = useAddressBookStore.subscribe(look);
  // A maker's contacts module leaves this store empty and reports no changes, so each return to the app may bring some.
  const isOwn = () => useAddressBookStore.getState().contacts.length > 0;
  const foreground = appState.onChange((state) => state === "active" && !isOwn() && look());
  return {
    remove() {
      stopFollowing();
      foreground.remove();
    },
  };
}
