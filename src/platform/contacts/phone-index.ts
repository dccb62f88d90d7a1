import type { AddressBookContact } from "./address-book";
import { displayNameOf } from "./address-book";
import type { DialerContactSuggestion } from "./contract";
import { formatE164, formatForDisplay, getCountryCode } from "./phone-numbers";

interface PhoneEntry {
  contact: AddressBookContact;
  suggestion: DialerContactSuggestion;
  e164Digits: string;
  nationalDigits: string;
}

export type PhoneIndex = PhoneEntry[];

const digitsOf = (text: string) => text.replace(/\D/g, "");

/** Every number of the address book in the forms in which it may be asked for. */
export function buildPhoneIndex(contacts: AddressBookContact[], region: string): PhoneIndex {
  return contacts.flatMap((contact) =>
    contact.phones.map(({ value }) => {
      const e164Number = formatE164(value, region) ?? undefined;
      const e164Digits = digitsOf(e164Number ?? value);
      const callingCode = e164Number ? (getCountryCode(e164Number, region) ?? "") : "";
      return {
        contact,
        suggestion: {
          contact: { id: contact.id, displayName: displayNameOf(contact) },
          phoneNumber: value,
          e164Number,
          formattedNumber: formatForDisplay(value, region),
        },
        e164Digits,
        nationalDigits: e164Digits.slice(callingCode.length),
      };
    }),
  );
}

export function findByNumber(
  index: PhoneIndex,
  number: string,
  region: string,
): AddressBookContact | undefined {
  const digits = digitsOf(formatE164(number, region) ?? number);
  return digits ? index.find(({ e164Digits }) => e164Digits === digits)?.contact : undefined;
}

const AREA_CODE_LENGTH = 3;
const NO_MATCH = Number.POSITIVE_INFINITY;

/** Lower is nearer: the number goes on as typed, or does so behind its area code. */
function distance({ e164Digits, nationalDigits }: PhoneEntry, typed: string, international: boolean): number {
  if (typed === e164Digits || typed === nationalDigits) return NO_MATCH;
  if (e164Digits.startsWith(typed)) return 0;
  if (international) return NO_MATCH;
  if (nationalDigits.startsWith(typed)) return 0;
  return nationalDigits.slice(AREA_CODE_LENGTH).startsWith(typed) ? 1 : NO_MATCH;
}

/** Contacts whose number continues what was typed, the nearest first; a number typed in full has none. */
export function suggestContacts(index: PhoneIndex, input: string, limit: number): DialerContactSuggestion[] {
  const typed = digitsOf(input);
  if (!typed) return [];
  const international = input.trim().startsWith("+");
  return index
    .map((entry) => ({ entry, away: distance(entry, typed, international) }))
    .filter(({ away }) => away !== NO_MATCH)
    .sort((a, b) => a.away - b.away || Number(b.entry.contact.starred) - Number(a.entry.contact.starred))
    .slice(0, limit)
    .map(({ entry }) => entry.suggestion);
}
