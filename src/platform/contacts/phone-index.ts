import { wait } from "#/packages/core/wait";
import { type AddressBookContact, displayNameOf } from "./address-book";
import type { DialerContactSuggestion } from "./contract";
import { formatE164, formatForDisplay, readNumber } from "./phone-numbers";

interface PhoneEntry {
  contact: AddressBookContact;
  value: string;
  e164Number?: string;
  e164Digits: string;
  nationalDigits: string;
}

export type PhoneIndex = PhoneEntry[];

const digitsOf = (text: string) => text.replace(/\D/g, "");

function readEntry(contact: AddressBookContact, value: string, region: string): PhoneEntry {
  const { e164, callingCode = "" } = readNumber(value, region) ?? {};
  const e164Digits = digitsOf(e164 ?? value);
  return {
    contact,
    value,
    e164Number: e164,
    e164Digits,
    nationalDigits: e164Digits.slice(callingCode.length),
  };
}

const READ_AT_ONCE = 100;

/** Every number in the forms in which it may be searched. Pauses now and then, so that the app stays responsive. */
export async function buildPhoneIndex(contacts: AddressBookContact[], region: string): Promise<PhoneIndex> {
  const index: PhoneIndex = [];
  for (const contact of contacts)
    for (const { value } of contact.phones) {
      index.push(readEntry(contact, value, region));
      if (index.length % READ_AT_ONCE === 0) await wait(0);
    }
  return index;
}

const endOf = (number: string) => digitsOf(number).slice(-4);

/** Reads only the numbers that end as the wanted one does: reading all of them takes a while. */
export function createNumberFinder(contacts: AddressBookContact[]) {
  const byEnd = new Map<string, { contact: AddressBookContact; value: string }[]>();
  // Numbers with letters or an extension: their last digits are known only once they are parsed.
  const unusual: { contact: AddressBookContact; value: string }[] = [];
  for (const contact of contacts)
    for (const { value } of contact.phones) {
      const entry = { contact, value };
      if (/[^\d\s()+.-]/.test(value)) unusual.push(entry);
      else {
        const same = byEnd.get(endOf(value));
        if (same) same.push(entry);
        else byEnd.set(endOf(value), [entry]);
      }
    }
  return (number: string, region: string): AddressBookContact | undefined => {
    const read = (value: string) => digitsOf(formatE164(value, region) ?? value);
    const wanted = read(number);
    if (!wanted) return undefined;
    const isWanted = ({ value }: { value: string }) => read(value) === wanted;
    return (byEnd.get(endOf(wanted))?.find(isWanted) ?? unusual.find(isWanted))?.contact;
  };
}

const AREA_CODE_LENGTH = 3;
const NO_MATCH = Number.POSITIVE_INFINITY;

/** 0 where the number begins with the typed digits, 1 where it does so after its area code. */
function distance({ e164Digits, nationalDigits }: PhoneEntry, typed: string, international: boolean): number {
  if (typed === e164Digits || typed === nationalDigits) return NO_MATCH;
  if (e164Digits.startsWith(typed)) return 0;
  if (international) return NO_MATCH;
  if (nationalDigits.startsWith(typed)) return 0;
  return nationalDigits.slice(AREA_CODE_LENGTH).startsWith(typed) ? 1 : NO_MATCH;
}

/** Contacts whose number continues what was typed, the nearest first; a number typed in full has none. */
export function suggestContacts(
  index: PhoneIndex,
  input: string,
  region: string,
  limit: number,
): DialerContactSuggestion[] {
  const typed = digitsOf(input);
  if (!typed) return [];
  const international = input.trim().startsWith("+");
  return index
    .map((entry) => ({ entry, away: distance(entry, typed, international) }))
    .filter(({ away }) => away !== NO_MATCH)
    .sort((a, b) => a.away - b.away || Number(b.entry.contact.starred) - Number(a.entry.contact.starred))
    .slice(0, limit)
    .map(({ entry: { contact, value, e164Number } }) => ({
      contact: { id: contact.id, displayName: displayNameOf(contact) },
      phoneNumber: value,
      e164Number,
      formattedNumber: formatForDisplay(value, region),
    }));
}
