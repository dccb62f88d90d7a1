import { formatForDisplay } from "#/src/foundation/phone-numbers/phone-number";
import type { Caller } from "#/src/services/contacts/use-callers";
import type { RecentsRow } from "./contract";

/** Who a row is about: a tagged caller, a contact, a company or else a number. */
export const getTitle = (row: RecentsRow, caller?: Caller): string =>
  row.displayName || caller?.name || row.serviceProviderName || formatForDisplay(row.phoneNumber);

/** The user's line that the call went over, then the number's label or its place. */
export function getSubtitle(row: RecentsRow, caller?: Caller): string {
  const own = row.preferFallbackSubtitle ? undefined : caller?.label;
  return [...new Set([row.subtitlePrefix, own ?? row.fallbackSubtitle])].filter(Boolean).join(" · ");
}

/** The word is the backend's, or that of made-up rows. */
export const isOutgoing = ({ direction }: RecentsRow): boolean => direction.startsWith("out");
