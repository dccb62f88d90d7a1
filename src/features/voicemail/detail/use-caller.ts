import { useEffect, useState } from "react";
import { useUserCountryCode } from "#/src/api/queries/user";
import { formatForDisplay } from "#/src/foundation/phone-numbers/phone-number";
import { MavuContactsModule } from "#/src/platform/contacts";

interface Contact {
  id: string;
  displayName: string;
}

/** Finds the contact that has the number, unless the list of voicemails has passed it on already. */
function useContact(phoneNumber: string, isKnown: boolean): Contact | undefined {
  const [found, setFound] = useState<{ phoneNumber: string; contact: Contact | null }>();
  useEffect(() => {
    if (!phoneNumber || isKnown) return;
    let isCurrent = true;
    MavuContactsModule.lookupByPhone(phoneNumber).then(
      (contact) => isCurrent && setFound({ phoneNumber, contact }),
      () => {},
    );
    return () => {
      isCurrent = false;
    };
  }, [phoneNumber, isKnown]);
  return found?.phoneNumber === phoneNumber ? (found.contact ?? undefined) : undefined;
}

/** Who left the message: the contact's name, or else the number. */
export function useCaller(
  phoneNumber: string,
  known: { contactId?: string; contactDisplayName?: string },
): { displayName: string; contactId?: string } {
  const countryCode = useUserCountryCode();
  const contact = useContact(phoneNumber, known.contactId !== undefined);
  return {
    contactId: known.contactId ?? contact?.id,
    displayName:
      known.contactDisplayName ||
      contact?.displayName ||
      (phoneNumber && formatForDisplay(phoneNumber, countryCode)),
  };
}
