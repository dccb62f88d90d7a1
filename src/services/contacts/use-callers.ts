import { useEffect, useState } from "react";
import { normalizePhoneNumberE164 } from "#/src/foundation/phone-numbers/phone-number";
import { MavuContactsModule } from "#/src/platform/contacts";
import { onContactsChange } from "#/src/platform/contacts/address-book";
import {
  type Caller,
  type Callers,
  forgetCallers,
  getKnownCallers,
  isSame,
  openList,
  rememberCallers,
} from "./known-callers";

export type { Caller };

/** Few enough that other requests to the address book don't have to wait. */
const MOST_AT_ONCE = 4;

const NOBODY: Callers = new Map();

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
  const [callers, setCallers] = useState(getKnownCallers);
  const key = [...new Set(phoneNumbers)].join("\n");

  useEffect(() => {
    if (!isAllowed) return forgetCallers();
    if (!key) return;
    const looked = key.split("\n");
    const close = openList(looked);
    let dropAnswer = () => {};
    const update = () => {
      dropAnswer();
      let isNewest = true;
      dropAnswer = () => {
        isNewest = false;
      };
      void findCallers(looked).then((found) => {
        if (!isNewest) return;
        rememberCallers(looked, found);
        setCallers((shown) => (isSame(shown, found) ? shown : found));
      });
    };
    update();
    const changes = onContactsChange(update);
    return () => {
      dropAnswer();
      close();
      changes.remove();
    };
  }, [key, isAllowed]);

  return isAllowed ? callers : NOBODY;
}
