/*
 * Puts an edit button into the parent navigator's header while the screen is focused and a contact
 * to edit is known. The id comes from the caller, or else from a lookup by number, and the button
 * appears once there is one. A press opens the phone's editor, after which the caller's callback
 * runs, so that it can read the contact again.
 */
import { useLingui } from "@lingui/react/macro";
import { useFocusEffect, useNavigation } from "expo-router";
import { useCallback, useEffect, useRef, useState } from "react";
import { Alert } from "#/src/design-system/alert";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { getLogger } from "#/src/foundation/logger";
import { MavuContactsModule } from "#/src/platform/contacts";

const logger = getLogger("contact-details");

/** The given id, or the id of the contact that has the number. */
function useEditableContactId(contactId?: string, phoneNumber?: string): string | undefined {
  const [found, setFound] = useState<{ phoneNumber: string; id?: string }>();
  useEffect(() => {
    if (contactId || !phoneNumber) return;
    // Turns false once the id or number changes or the screen is gone, so that a late answer is
    // dropped.
    let isCurrent = true;
    MavuContactsModule.lookupByPhone(phoneNumber).then(
      (match) => isCurrent && setFound({ phoneNumber, id: match?.id }),
      (error) => logger.warn("editable contact lookup failed", { phoneNumber, error }),
    );
    return () => {
      isCurrent = false;
    };
  }, [contactId, phoneNumber]);
  // The numbers are compared because found outlives a change of phoneNumber: until the new lookup
  // answers, the old contact's id must not be offered.
  return contactId ?? (found?.phoneNumber === phoneNumber ? found?.id : undefined);
}

function EditContactButton({ contactId, onClosed }: { contactId: string; onClosed: () => void }) {
  const { t } = useLingui();
  const edit = async () => {
    try {
      // If this rejects, onClosed is skipped and the alert is shown instead.
      await MavuContactsModule.presentEditForm(contactId);
      onClosed();
    } catch (error) {
      logger.warn("failed to present edit contact form", { contactId, error });
      Alert.alert(t`Contact unavailable`, t`We couldn't open this contact for editing.`, [{ text: t`OK` }]);
    }
  };
  return (
    <IconButton
      variant="naked"
      testID="contact-details.edit"
      accessibilityLabel={t`Edit contact`}
      accessibilityHint={t`Opens the native contact editor`}
      onPress={() => void edit()}
    >
      <MavuIcon name="pencil" size={24} allowFontScaling={false} className="text-icon-neutral-strongest" />
    </IconButton>
  );
}

/** Shows a button for the phone's contact editor in the tab's header while the screen is in front. */
export function useEditContactHeader({
  contactId,
  onEditContactFormClosed = () => {},
  phoneNumber,
}: {
  contactId?: string;
  onEditContactFormClosed?: () => void;
  phoneNumber?: string;
}): void {
  const tabStack = useNavigation().getParent();
  const editableId = useEditableContactId(contactId, phoneNumber);
  // Holds the newest callback, so that a caller passing a new function on each render doesn't make
  // the focus effect set the header again.
  const onClosed = useRef(onEditContactFormClosed);
  useEffect(() => {
    onClosed.current = onEditContactFormClosed;
  });
  useFocusEffect(
    useCallback(() => {
      if (!editableId) return;
      const headerRight = () => (
        <EditContactButton contactId={editableId} onClosed={() => onClosed.current()} />
      );
      tabStack?.setOptions({ headerRight });
      // The options belong to the parent, which can outlive this screen, so the button has to be
      // taken out on blur and on unmount.
      return () => tabStack?.setOptions({ headerRight: undefined });
    }, [tabStack, editableId]),
  );
}
