import { getLogger } from "#/src/foundation/logger";
import { formatForDisplay, listE164Numbers } from "#/src/foundation/phone-numbers/phone-number";
import { MavuContactsModule } from "#/src/platform/contacts";
import type { Caller } from "#/src/services/contacts/use-callers";
import type { BlockedContactsRow } from "./list-view/contract";

export interface BlockedContactRow extends BlockedContactsRow {
  /** All that are blocked of the contact, in the backend's order. */
  blockedPhoneNumbers: string[];
}

const logger = getLogger("blocked-contacts");

interface BlockedNumbersOfContacts {
  phoneNumbers: readonly string[];
  callers: ReadonlyMap<string, Caller>;
  countryCode: string;
}

/** The numbers of one contact share a row, at the place of the first. */
export function buildBlockedContactRows({
  phoneNumbers,
  callers,
  countryCode,
}: BlockedNumbersOfContacts): BlockedContactRow[] {
  const rows = new Map<string, BlockedContactRow>();
  for (const phoneNumber of phoneNumbers) {
    const caller = callers.get(phoneNumber);
    const key = caller?.contactId ?? phoneNumber;
    const row = rows.get(key);
    if (row) row.blockedPhoneNumbers.push(phoneNumber);
    else
      rows.set(key, {
        phoneNumber,
        blockedPhoneNumbers: [phoneNumber],
        formattedNumber: formatForDisplay(phoneNumber, countryCode),
        displayName: caller?.name ?? null,
      });
  }
  return [...rows.values()];
}

/** The contact's numbers as the backend knows them, each once. */
export async function getContactBlockedNumbers(contactId: string, countryCode: string): Promise<string[]> {
  const contact = await MavuContactsModule.getContactDetail(contactId);
  return listE164Numbers(
    contact?.phones.map(({ value }) => value) ?? [],
    MavuContactsModule.deviceRegionCode || countryCode,
    { onNativeFormatError: (error) => logger.debug("blocked contact E.164 normalization failed", { error }) },
  );
}
