import type { RecentCall, RecentCallGroup } from "#/src/api/types";
import { getLogger } from "#/src/foundation/logger";
import {
  formatPhoneNumber,
  normalizeComparablePhoneNumber,
  ownRegion,
} from "#/src/foundation/phone-numbers/phone-number";

interface ContactSubtitle {
  text: string;
  className?: string;
}

const logger = getLogger("contact-details-utils");

/** A number in a form that can be compared. Logs failures, unlike for the many numbers of the call history. */
const keyOf = (phoneNumber: string | undefined): string =>
  normalizeComparablePhoneNumber(phoneNumber, {
    onNativeFormatError: (error) =>
      logger.debug("contact details phone normalization failed", { phoneNumber, error }),
  });

/** If the address has a parameter more than once, its first value counts. */
export function getFirstRouteParamValue(value: string | string[] | undefined): string | undefined {
  const first = Array.isArray(value) ? value[0] : value;
  return first || undefined;
}

/** Shown for a number that belongs to no contact. */
export const createFallbackContact = (phoneNumber?: string) => ({
  id: phoneNumber || "unknown-contact",
  firstName: "",
  lastName: "",
  displayName: "",
  initials: "",
  phoneNumbers: phoneNumber ? [phoneNumber] : [],
  hasImage: false,
});

export function formatContactPhoneNumber(phoneNumber?: string): string {
  if (!phoneNumber) return "";
  return formatPhoneNumber(phoneNumber, ownRegion(), {
    onNativeFormatError: (error) =>
      logger.debug("contact details phone formatting failed", { phoneNumber, error }),
  });
}

export function findRecentCallByPhoneNumber(
  recentCalls: readonly RecentCallGroup[],
  phoneNumber?: string,
): RecentCallGroup | undefined {
  const key = keyOf(phoneNumber);
  if (!key) return undefined;
  return recentCalls.find((group) => normalizeComparablePhoneNumber(group.phone_number) === key);
}

const startOf = ({ start_time }: RecentCall): number => Date.parse(start_time) || 0;

/** Newest first; calls without a readable time come last. */
export function getRecentCallsForPhoneNumbers(
  recentCalls: readonly RecentCallGroup[],
  phoneNumbers: readonly string[],
): RecentCall[] {
  const keys = new Set(phoneNumbers.map(keyOf).filter(Boolean));
  if (keys.size === 0) return [];
  return recentCalls
    .filter((group) => keys.has(normalizeComparablePhoneNumber(group.phone_number)))
    .flatMap(({ calls }) => calls)
    .sort((a, b) => startOf(b) - startOf(a));
}

export function getContactSubtitle({
  phoneNumber,
  recentCalls,
}: {
  phoneNumber?: string;
  recentCalls: readonly RecentCallGroup[];
}): ContactSubtitle | undefined {
  const group = findRecentCallByPhoneNumber(recentCalls, phoneNumber);
  if (group?.phone_tag === "EMERGENCY") return { text: "Emergency number", className: "text-danger-strong" };
  return group?.calls.some(({ spam }) => spam) ? { text: "Spam likely" } : undefined;
}
