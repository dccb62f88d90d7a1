import { useEffect, useRef, useState } from "react";
import { getLogger } from "#/src/foundation/logger";
import { MavuContactsModule } from "#/src/platform/contacts";
import { onContactsChange } from "#/src/platform/contacts/address-book";
import { createFallbackContact } from "../contact-details-utils";
import type { ContactIdentity } from "./phone-number-items";

const logger = getLogger("contact-details");

interface Target {
  contactId?: string;
  phoneNumber?: string;
}

/** Finds the contact by `contactId` alone if it is given, else by the last known id, or if that fails by the number. */
async function findIdentity(
  { contactId, phoneNumber }: Target,
  lastKnownId?: string,
): Promise<ContactIdentity | null> {
  const id = contactId ?? lastKnownId;
  const known = id ? await MavuContactsModule.getContactDetail(id) : null;
  if (known || contactId || !phoneNumber) return known;
  const match = await MavuContactsModule.lookupByPhone(phoneNumber);
  return match && ((await MavuContactsModule.getContactDetail(match.id)) ?? match);
}

/** The contact that a details screen shows, kept up to date with the phone's address book. */
export function useContactIdentity({ contactId, phoneNumber }: Target) {
  const target = `${contactId ?? ""}:${phoneNumber ?? ""}`;
  const [found, setFound] = useState<{ target: string; identity: ContactIdentity | null }>();
  const isResolved = found?.target === target;
  const contactIdentity = isResolved ? found.identity : null;

  /** The number of the newest lookup. Answers of earlier ones, or after the screen was closed, are ignored. */
  const lookup = useRef(0);
  const look = async (keepsShown: boolean) => {
    const own = ++lookup.current;
    const shown = keepsShown ? contactIdentity : null;
    let identity = shown;
    try {
      identity = await findIdentity({ contactId, phoneNumber }, shown?.id);
    } catch (error) {
      logger.warn("contact details identity lookup failed", { contactId, phoneNumber, error });
    }
    if (own === lookup.current) setFound({ target, identity });
  };
  const lookAnew = useRef(look);
  useEffect(() => {
    lookAnew.current = look;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another target is looked up anew
  useEffect(() => {
    void lookAnew.current(false);
    const changes = onContactsChange(() => void lookAnew.current(true));
    return () => {
      lookup.current++;
      changes.remove();
    };
  }, [target]);

  return {
    contactIdentity,
    hasResolvedContactIdentity: isResolved,
    /** Reads the contact again, and shows the known details until then. */
    refreshContactIdentity: () => void look(true),
    renderedContact: contactIdentity ?? createFallbackContact(phoneNumber),
    savedContactId: contactIdentity?.id,
  };
}
