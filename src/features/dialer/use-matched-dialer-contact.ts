/*
 * Finds the address-book contact that holds a dialed number and gives its name and phone label to
 * the component using the hook. A change of number or token starts a lookup in an effect, which
 * stores a report tagged with the searched number. While rendering, the hook compares that tag
 * with the current number, so a contact found for an earlier number isn't shown for the next.
 */
import { startTransition, useEffect, useState } from "react";
import { getLogger } from "#/src/foundation/logger";
import { phoneNumbersMatch } from "#/src/foundation/phone-numbers/phone-number";
import { MavuContactsModule } from "#/src/platform/contacts";

export interface MatchedDialerContact {
  displayName: string;
  /** The label of this number in the address book, such as "Mobile". */
  phoneLabel?: string;
}

interface LookupReport {
  matchedContact?: MatchedDialerContact;
  isResolvingMatchedContact: boolean;
  /** The number that the report belongs to. */
  searchedRawValue?: string;
}

const NOTHING_SEARCHED: LookupReport = { isResolvingMatchedContact: false };

const logger = getLogger("dialer");

async function findContact(rawValue: string): Promise<MatchedDialerContact | undefined> {
  const match = await MavuContactsModule.lookupByPhone(rawValue);
  if (!match) return undefined;
  const detail = await MavuContactsModule.getContactDetail(match.id);
  return {
    displayName: detail?.displayName ?? match.displayName,
    phoneLabel: detail?.phones.find(({ value }) => phoneNumbersMatch(value, rawValue))?.label,
  };
}

/** The contact that holds the number; looked up again whenever the token rises. */
export function useMatchedDialerContact(rawValue: string, refreshToken = 0): LookupReport {
  const [report, setReport] = useState(NOTHING_SEARCHED);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a risen token means that the contacts have changed
  useEffect(() => {
    const show = (next: LookupReport) => startTransition(() => setReport(next));
    if (!rawValue) {
      show(NOTHING_SEARCHED);
      return;
    }
    // The cleanup clears this, so a slow answer for an earlier number can't overwrite the report
    // of a later one.
    let isNewest = true;
    const finish = (matchedContact?: MatchedDialerContact) => {
      if (isNewest) show({ matchedContact, isResolvingMatchedContact: false, searchedRawValue: rawValue });
    };
    show({ isResolvingMatchedContact: true, searchedRawValue: rawValue });
    findContact(rawValue).then(finish, (error) => {
      if (isNewest) logger.warn("failed to lookup dialed number contact", { error });
      // A failed lookup ends like one without a match; otherwise the report would go on resolving.
      finish();
    });
    return () => {
      isNewest = false;
    };
  }, [rawValue, refreshToken]);

  // The first render after a change still holds the old report, as the effect runs later. Going
  // from "555" to "5551", the old contact is withheld and the number counts as resolving.
  if (report.searchedRawValue === rawValue || (!rawValue && !report.searchedRawValue)) return report;
  return { isResolvingMatchedContact: rawValue !== "", searchedRawValue: report.searchedRawValue };
}
