/*
 * Offers to save an unknown number, as a new contact or in an existing one, and decides when the
 * buttons for it appear.
 */
import { addToExistingContact, createContact, type NumberSource } from "../save-number";

const SOURCE: NumberSource = { tag: "contact-details", number: "contact details" };

/** The actions that save a number which belongs to no contact yet. */
export function useContactManagementActions({
  contactManagementNumber: number,
  hasResolvedContactIdentity,
  onCreateContactFormClosed = () => {},
  routeContactId,
  savedContactId,
}: {
  contactManagementNumber?: string;
  hasResolvedContactIdentity: boolean;
  onCreateContactFormClosed?: () => void;
  routeContactId?: string;
  savedContactId?: string;
}) {
  // The buttons wait for the lookup to finish; otherwise a number that belongs to a contact would
  // show them for a moment. A screen opened by contact id never gets them.
  return {
    shouldShowManageContactButtons:
      !routeContactId && hasResolvedContactIdentity && !savedContactId && Boolean(number),
    onCreateNewContactPress(): void {
      if (number) void createContact(number, SOURCE, onCreateContactFormClosed);
    },
    onAddToExistingContactPress(): void {
      if (number) addToExistingContact(number, SOURCE, onCreateContactFormClosed);
    },
  };
}
