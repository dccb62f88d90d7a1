import type { RecentCallGroup } from "#/src/api/types";
import { normalizeComparablePhoneNumber } from "#/src/foundation/phone-numbers/phone-number";
import { createFavoriteId, type FavoriteItem } from "#/src/services/contacts/favorites-store";
import type { CallEntry, CallParticipant } from "../../engine/types";
import type { ContactsPromotionContactState } from "./types";

type OtherSide = Pick<CallEntry, "otherSideNumber" | "participants">;

function findEndedCallParticipant({ otherSideNumber, participants }: OtherSide): CallParticipant | undefined {
  const known = participants.get(otherSideNumber);
  if (known) return known;
  const key = normalizeComparablePhoneNumber(otherSideNumber);
  if (!key) return undefined;
  return [...participants.values()].find(
    ({ phoneNumber }) => normalizeComparablePhoneNumber(phoneNumber) === key,
  );
}

export function getContactsPromotionContactState({
  entry,
  favoriteItems,
  favoriteIds,
  hasContactsPermission,
}: {
  entry: OtherSide & Pick<CallEntry, "displayName">;
  favoriteItems: readonly FavoriteItem[];
  favoriteIds: readonly string[];
  hasContactsPermission: boolean;
}): ContactsPromotionContactState {
  const { displayName, otherSideNumber } = entry;
  const party = findEndedCallParticipant(entry);
  const contactId = party?.contact?.id ?? null;
  const isFavorite = (id: string) => {
    const favoriteId = createFavoriteId(id, otherSideNumber);
    return favoriteIds.includes(id) || favoriteItems.some((item) => item.id === favoriteId);
  };
  return {
    displayName: displayName || party?.displayName || party?.formattedNumber || otherSideNumber,
    hasContactContext: otherSideNumber !== "",
    hasContactsPermission,
    favoriteContactId: contactId,
    isFavorite: contactId !== null && isFavorite(contactId),
    isSavedContact: !!party?.contact,
    isServiceDirectoryContact: !!party?.serviceProvider,
  };
}

/** The call just ended counts once, whether or not the history holds it already; null without a number. */
export function getRecentCallCountForEndedContact(
  { otherSideNumber, callResult: { callId } }: Pick<CallEntry, "otherSideNumber" | "callResult">,
  recentCalls: readonly RecentCallGroup[],
): number | null {
  const key = normalizeComparablePhoneNumber(otherSideNumber);
  if (!key) return null;
  // A history may list one number in several places.
  const calls = recentCalls
    .filter(({ phone_number }) => normalizeComparablePhoneNumber(phone_number) === key)
    .flatMap((group) => group.calls);
  const isListed = callId !== "" && calls.some(({ call_sid }) => call_sid === callId);
  return isListed ? calls.length : calls.length + 1;
}
