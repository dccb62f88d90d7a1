import { useEffect, useState } from "react";
import { normalizePhoneNumberE164 } from "#/src/foundation/phone-numbers/phone-number";
import { appState } from "#/src/platform/app-state";
import { MavuContactsModule } from "#/src/platform/contacts";
import { useAddressBookStore } from "#/src/platform/contacts/address-book";

export interface Caller {
  contactId: string;
  name: string;
  /** Which of the contact's several numbers it is, such as "Work". */
  label?: string;
  pictureUri?: string;
}

type Callers = ReadonlyMap<string, Caller>;

/** The phone's other questions to the address book get their turn too. */
const MOST_AT_ONCE = 4;

const NOBODY: Callers = new Map();

/** Shown at once when a list is opened again. */
let lastKnown = NOBODY;

/** Whoever is no longer found is forgotten; other lists' numbers stay. */
function remember(phoneNumbers: readonly string[], found: Callers): void {
  const others = [...lastKnown].filter(([phoneNumber]) => !phoneNumbers.includes(phoneNumber));
  lastKnown = new Map([...others, ...found]);
}

async function findCaller(phoneNumber: string): Promise<Caller | undefined> {
  const match = await MavuContactsModule.lookupByPhone(phoneNumber);
  if (!match?.displayName) return undefined;
  const contact = await MavuContactsModule.getContactDetail(match.id);
  const phones = contact && contact.phones.length > 1 ? contact.phones : [];
  const called = normalizePhoneNumberE164(phoneNumber);
  return {
    contactId: match.id,
    name: match.displayName,
    label: phones.find(({ value }) => normalizePhoneNumberE164(value) === called)?.label,
    pictureUri: contact?.thumbnailUri,
  };
}

async function findCallers(phoneNumbers: readonly string[]): Promise<Callers> {
  const callers = new Map<string, Caller>();
  const waiting = phoneNumbers.values();
  const work = async () => {
    for (const phoneNumber of waiting) {
      const caller = await findCaller(phoneNumber).catch(() => undefined);
      if (caller) callers.set(phoneNumber, caller);
    }
  };
  await Promise.all(Array.from({ length: MOST_AT_ONCE }, work));
  return callers;
}

/** The contacts behind the numbers, looked up anew whenever the phone's contacts may have changed. */
export function useCallers(phoneNumbers: readonly string[], isAllowed: boolean): Callers {
  const [callers, setCallers] = useState(lastKnown);
  const key = [...new Set(phoneNumbers)].join("\n");

  useEffect(() => {
    if (!isAllowed || !key) return;
    let dropAnswer = () => {};
    const update = () => {
      dropAnswer();
      let isNewest = true;
      dropAnswer = () => {
        isNewest = false;
      };
      const looked = key.split("\n");
      void findCallers(looked).then((found) => {
        if (!isNewest) return;
        remember(looked, found);
        setCallers(found);
      });
    };
    update();
    const foreground = appState.onChange((state) => state === "active" && update());
    const stopFollowing = useAddressBookStore.subscribe(update);
    return () => {
      dropAnswer();
      foreground.remove();
      stopFollowing();
    };
  }, [key, isAllowed]);

  return isAllowed ? callers : NOBODY;
}
