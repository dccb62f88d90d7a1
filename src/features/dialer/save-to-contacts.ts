import { t } from "@lingui/core/macro";
import { router } from "expo-router";
import { toast } from "#/src/design-system/toast";
import { setContactsModalConfig } from "#/src/features/contacts";
import { getLogger } from "#/src/foundation/logger";
import { phoneNumbersMatch } from "#/src/foundation/phone-numbers/phone-number";
import { MavuContactsModule } from "#/src/platform/contacts";

const CONTACTS_PICKER = "/(app)/contacts-modal";

const logger = getLogger("dialer");

/** Opens the phone's form for a new contact; `onDone` hears of it once the form is closed. */
export async function createContact(number: string, onDone: () => void): Promise<void> {
  try {
    await MavuContactsModule.presentCreateFormWithPhone(number);
    onDone();
  } catch (error) {
    logger.warn("failed to present create contact form", { error });
    toast.error(t`Could not create contact`);
  }
}

async function hasNumber(contactId: string, number: string): Promise<boolean> {
  try {
    const contact = await MavuContactsModule.getContactDetail(contactId);
    return contact?.phones.some(({ value }) => phoneNumbersMatch(value, number)) ?? false;
  } catch (error) {
    logger.warn("failed to inspect contact before adding dialed number", { contactId, error });
    return false;
  }
}

async function addNumber(contactId: string, number: string): Promise<boolean> {
  try {
    return await MavuContactsModule.addPhoneNumberToContact(contactId, number);
  } catch (error) {
    logger.warn("failed to add dialed number to contact", { contactId, error });
    return false;
  }
}

/** Lets the user pick the contact; the picker stays open for another choice until one has the number. */
export function addToExistingContact(number: string, onUpdated: () => void): void {
  setContactsModalConfig({
    async onContactPress({ id }) {
      if (await hasNumber(id, number)) {
        toast.success(t`Contact already has this number`);
        return true;
      }
      if (!(await addNumber(id, number))) {
        toast.error(t`Could not update contact`);
        return false;
      }
      toast.success(t`Contact updated`);
      onUpdated();
      return true;
    },
  });
  router.navigate(CONTACTS_PICKER);
}
