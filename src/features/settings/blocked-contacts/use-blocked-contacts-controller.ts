import { t } from "@lingui/core/macro";
import { useFocusEffect, useRouter } from "expo-router";
import { useCallback, useRef, useState } from "react";
import { useBlockNumber, useGetBlockedNumbers, useUnblockNumber } from "#/src/api/queries/blocked-numbers";
import { hasFailedToLoad } from "#/src/api/queries/reading";
import { useUserCountryCode } from "#/src/api/queries/user";
import { toast } from "#/src/design-system/toast";
import { type PickedContact, setContactsModalConfig } from "#/src/features/contacts";
import { getLogger } from "#/src/foundation/logger";
import { useCallers } from "#/src/services/contacts/use-callers";
import { usePermission } from "#/src/services/permissions";
import { buildBlockedContactRows, getContactBlockedNumbers } from "./rows";

const logger = getLogger("blocked-contacts");

export function useBlockedContactsController() {
  const router = useRouter();
  const countryCode = useUserCountryCode();
  const contacts = usePermission("contacts");
  const blockedNumbers = useGetBlockedNumbers();
  const { data, refetch } = blockedNumbers;
  const { mutate: block } = useBlockNumber();
  const { mutate: unblock } = useUnblockNumber();
  const [isEditing, setIsEditing] = useState(false);
  /** Numbers have just been blocked: the backend may not know them yet, and a refetch would take them off the list. */
  const skipsRefetch = useRef(false);

  const phoneNumbers = Object.keys(data?.blocked_numbers ?? {});
  const callers = useCallers(phoneNumbers, contacts.isAllowed);
  const rows = buildBlockedContactRows({ phoneNumbers, callers, countryCode });
  if (isEditing && phoneNumbers.length === 0) setIsEditing(false);

  useFocusEffect(
    useCallback(() => {
      if (skipsRefetch.current) {
        skipsRefetch.current = false;
        return;
      }
      void refetch().then(({ error }) => {
        if (error) logger.warn("Failed to refetch blocked numbers on focus", { error });
      });
    }, [refetch]),
  );

  async function handleContactPress({ id: contactId }: PickedContact) {
    const blocked_numbers = await getContactBlockedNumbers(contactId, countryCode);
    if (blocked_numbers.length === 0) {
      logger.warn("Selected contact has no phone number", { contactId });
      toast.error(t`Contact has no phone number`);
      return false;
    }
    skipsRefetch.current = true;
    const onError = (error: Error) =>
      logger.warn("Failed to block phone numbers", { count: blocked_numbers.length, error });
    block({ body: { blocked_numbers } }, { onError });
  }

  return {
    isEditing,
    contacts: rows,
    hasFailed: hasFailedToLoad(blockedNumbers),
    isRetrying: blockedNumbers.isFetching,
    retry: () => void refetch(),
    toggleEditing: () => setIsEditing(!isEditing),
    unblock(phoneNumber: string) {
      const row = rows.find((each) => each.phoneNumber === phoneNumber);
      const blocked_numbers = row?.blockedPhoneNumbers ?? [phoneNumber];
      const onError = (error: Error) =>
        logger.warn("Failed to unblock phone numbers", { count: blocked_numbers.length, error });
      unblock({ body: { blocked_numbers } }, { onError });
    },
    openPicker() {
      setContactsModalConfig({ title: t`Choose a contact`, onContactPress: handleContactPress });
      router.navigate("/contacts-modal");
    },
    openContactDetails: (phoneNumber: string) =>
      router.navigate({
        pathname: "/(app)/(tabs)/settings/(details)/contact/[phoneNumber]",
        params: { phoneNumber },
      }),
  };
}
