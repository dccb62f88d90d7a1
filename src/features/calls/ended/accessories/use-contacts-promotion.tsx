import { t } from "@lingui/core/macro";
import { useRecentCalls } from "#/src/api/queries/calls";
import type { RecentCallGroup } from "#/src/api/types";
import { toast } from "#/src/design-system/toast";
import { maskPhoneNumber } from "#/src/foundation/phone-numbers/phone-number";
import { MavuContactsModule } from "#/src/platform/contacts";
import { FavoriteToastTitle } from "#/src/services/contacts/favorite-toast-title";
import { favoritesActions, useFavoritesStore } from "#/src/services/contacts/favorites-store";
import { usePermission } from "#/src/services/permissions";
import type { CallEntry } from "../../engine/types";
import { logger } from "../logger";
import { getContactsPromotionContactState, getRecentCallCountForEndedContact } from "./contacts-promotion";
import type { CallEndedContactsPromotionState, ContactsPromotionContactState } from "./types";

const NO_CALLS: RecentCallGroup[] = [];

/** What the log says of a call. */
const describe = ({ callResult, otherSideNumber }: CallEntry) => ({
  callId: callResult.callId,
  phoneNumber: maskPhoneNumber(otherSideNumber),
});

async function addContact(entry: CallEntry): Promise<void> {
  try {
    await MavuContactsModule.presentCreateFormWithPhone(entry.otherSideNumber);
  } catch (error) {
    logger.warn("failed to present call-ended create contact form", { ...describe(entry), error });
    toast.error(t`Could not create contact`);
  }
}

function addFavorite(
  entry: CallEntry,
  { favoriteContactId: contactId, displayName }: ContactsPromotionContactState,
): void {
  if (!contactId) {
    logger.warn("call-ended favorite target is not a native contact", describe(entry));
    return;
  }
  favoritesActions.addFavorite({ contactId, phoneNumber: entry.otherSideNumber });
  toast.success(<FavoriteToastTitle action="added" name={displayName} />);
  logger.info("added call-ended contact favorite", { ...describe(entry), contactId });
}

export function useCallEndedContactsPromotion(entry: CallEntry): CallEndedContactsPromotionState {
  const { isAllowed } = usePermission("contacts");
  const { data: recentCalls = NO_CALLS, isLoading } = useRecentCalls();
  const favoriteItems = useFavoritesStore((state) => state.favoriteItems);
  const favoriteIds = useFavoritesStore((state) => state.favoriteIds);

  const contactState = getContactsPromotionContactState({
    entry,
    favoriteItems,
    favoriteIds,
    hasContactsPermission: isAllowed,
  });
  const { favoriteContactId: _id, ...party } = contactState;
  const needsCount =
    party.hasContactContext &&
    party.hasContactsPermission &&
    !party.isFavorite &&
    !party.isServiceDirectoryContact;

  return {
    ...party,
    totalCallsToContact: needsCount ? getRecentCallCountForEndedContact(entry, recentCalls) : null,
    isReady: !needsCount || !isLoading,
    onAddContactPress: () => void addContact(entry),
    onAddFavoritePress: () => addFavorite(entry, contactState),
  };
}
