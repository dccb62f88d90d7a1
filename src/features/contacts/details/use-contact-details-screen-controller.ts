/*
 * Gathers what a contact's details screen shows and does into one flat object. The route's id or
 * number leads to the contact, the contact to its list of numbers, and that list to favourites and
 * blocking. Identity therefore comes first among the hooks that depend on the contact, since the
 * numbers, the saved id and the display name derive from it. Closing a create or edit form leads
 * back to refreshContactIdentity, which starts the same path again.
 */
import { useLocalSearchParams } from "expo-router";
import { useRecentCalls } from "#/src/api/queries/calls";
import { CallKind, startCall } from "#/src/features/calls";
import { useContactCallHistory } from "../call-history/use-contact-call-history";
import {
  formatContactPhoneNumber,
  getContactSubtitle,
  getFirstRouteParamValue,
} from "../contact-details-utils";
import { copyPhoneNumber } from "../copy-phone-number";
import { buildContactPhoneNumberItems } from "./phone-number-items";
import { useContactBlocking } from "./use-contact-blocking";
import { useContactFavorites } from "./use-contact-favorites";
import { useContactIdentity } from "./use-contact-identity";
import { useContactManagementActions } from "./use-contact-management-actions";
import { useEditContactHeader } from "./use-edit-contact-header";

export function useContactDetailsScreenController() {
  const params = useLocalSearchParams();
  const routeContactId = getFirstRouteParamValue(params.contactId);
  const routeValue = getFirstRouteParamValue(params.phoneNumber);
  // For a contact without a number, the address has the contact's id in place of the number.
  const routeNumber = routeValue === routeContactId ? undefined : routeValue;
  const { data: recentCalls = [] } = useRecentCalls();

  const {
    contactIdentity,
    hasResolvedContactIdentity,
    refreshContactIdentity,
    renderedContact,
    savedContactId,
  } = useContactIdentity({ contactId: routeContactId, phoneNumber: routeNumber });
  // Where the contact has no name, the formatted number stands in.
  const displayName = renderedContact.displayName || formatContactPhoneNumber(routeNumber);
  // A contact from a search by number can lack the field, hence the check.
  const organization = "organizationName" in renderedContact ? renderedContact.organizationName : "";
  const phoneNumberItems = buildContactPhoneNumberItems({
    contact: contactIdentity,
    fallbackPhoneNumber: routeNumber,
    recentCalls,
  });
  // The route's number wins over the contact's first one. Opened by id alone, the screen uses the
  // first item, and with neither this stays undefined.
  const primaryNumber = routeNumber ?? phoneNumberItems[0]?.rawNumber;

  const history = useContactCallHistory({ displayName, phoneNumber: primaryNumber, recentCalls });
  const favorites = useContactFavorites({ phoneNumberItems, savedContactId });
  const management = useContactManagementActions({
    contactManagementNumber: primaryNumber,
    hasResolvedContactIdentity,
    onCreateContactFormClosed: refreshContactIdentity,
    routeContactId,
    savedContactId,
  });
  const blocking = useContactBlocking({ phoneNumberItems });
  useEditContactHeader({
    contactId: savedContactId ?? routeContactId,
    onEditContactFormClosed: refreshContactIdentity,
    phoneNumber: routeNumber,
  });

  // Both lists come from the same phoneNumberItems, so equal rawNumber strings mean the same
  // number.
  const starred = new Set(
    favorites.favoriteItems.filter(({ isFavorite }) => isFavorite).map(({ rawNumber }) => rawNumber),
  );
  // Later spreads win where two parts return the same key. The organization serves as subtitle
  // where the recent calls give none, unless it is already the display name.
  return {
    renderedContact,
    savedContactId,
    displayName,
    contactSubtitle:
      getContactSubtitle({ phoneNumber: routeNumber, recentCalls }) ??
      (organization && organization !== displayName ? { text: organization } : undefined),
    phoneNumberItems: phoneNumberItems.map((item) => ({ ...item, isFavorite: starred.has(item.rawNumber) })),
    ...favorites,
    ...history,
    ...management,
    ...blocking,
    onCallPress: (phoneNumber: string) => void startCall(CallKind.Relay, phoneNumber, "contact-detail"),
    onCopyPress: (phoneNumber: string) => void copyPhoneNumber(phoneNumber),
  };
}
