import { t } from "@lingui/core/macro";
import { router } from "expo-router";
import { toast } from "#/src/design-system/toast";
import { getLogger } from "#/src/foundation/logger";
import { phoneNumbersMatch } from "#/src/foundation/phone-numbers/phone-number";
import { MavuContactsModule } from "#/src/platform/contacts";
import { setContactsModalConfig } from "./picker/config";

/** Which part of the app has shown the number, for the log. */
export interface NumberSource {
  tag: string;
  number: string;
}

/** Opens the phone's form for a new contact, and calls `onDone` when the form is closed. */
export async function createContact(number: string, source: NumberSource, onDone: () => void): Promise<void> {
  try {
    await MavuContactsModule.presentCreateFormWithPhone(number);
    onDone();
  } catch (error) {
    getLogger(source.tag).warn(`failed to present ${source.number} create contact form`, { error });
    toast.error(t`Could not create contact`);
  }
}

async function hasNumber(contactId: string, number: string, source: NumberSource): Promise<boolean> {
  try {
    const contact = await MavuContactsModule.getContactDetail(contactId);
    return contact?.phones.some(({ value }) => phoneNumbersMatch(value, number)) ?? false;
  } catch (error) {
    getLogger(source.tag).warn(`failed to inspect contact before adding ${source.number} number`, {
      contactId,
      error,
    });
    return false;
  }
}

/** Answers false after a failure, and without a message also if the user closed the phone's form without saving. */
async function addNumber(contactId: string, number: string, source: NumberSource): Promise<boolean> {
  try {
    return await MavuContactsModule.addPhoneNumberToContact(contactId, number);
  } catch (error) {
    getLogger(source.tag).warn(`failed to add ${source.number} number to contact`, { contactId, error });
    toast.error(t`Could not update contact`);
    return false;
  }
}

/** Lets the user pick a contact for the number. The picker stays open until a contact has it. */
export function addToExistingContact(number: string, source: NumberSource, onUpdated: () => void): void {
  setContactsModalConfig({
    async onContactPress({ id }) {
      if (await hasNumber(id, number, source)) {
        toast.success(t`Contact already has this number`);
        return true;
      }
      if (!(await addNumber(id, number, source))) return false;
      toast.success(t`Contact updated`);
      onUpdated();
      return true;
    },
  });
  router.navigate("/(app)/contacts-modal");
}
