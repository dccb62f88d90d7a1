import { formatForDisplay } from "#/src/foundation/phone-numbers/phone-number";
import type { Caller } from "#/src/services/contacts/use-callers";
import type { RecentsRow } from "./contract";

/** Who a row is about: a tagged caller, a contact, a company or else a number. */
export const getTitle = (row: RecentsRow, caller?: Caller): string =>
  row.displayName || caller?.name || row.serviceProviderName || formatForDisplay(row.phoneNumber);

/** Which of the user's numbers the call used, then the label or the place of the other number. */
export function getSubtitle(row: RecentsRow, caller?: Caller): string {
  const own = row.preferFallbackSubtitle ? undefined : caller?.label;
  return [...new Set([row.subtitlePrefix, own ?? row.fallbackSubtitle])].filter(Boolean).join(" · ");
}

/** The backend says "outbound-dial" or "outbound-api", the made-up calls of the debug sheet "outgoing". */
export const isOutgoing = ({ direction }: RecentsRow): boolean => direction.startsWith("out");
