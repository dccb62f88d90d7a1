import { addContactsChangeListener, Contact, ContactField } from "expo-contacts";
import { startActivityAsync } from "expo-intent-launcher";
import { appState } from "#/src/platform/app-state";
import { MavuPermissions } from "#/src/platform/permissions";
import { type AddressBookContact, useAddressBookStore } from "./address-book";
import { createContactsModule } from "./contacts-module";
import type { ContactsModule } from "./contract";
import { deviceRegion } from "./device-region";

const FIELDS = [
  ContactField.FULL_NAME,
  ContactField.GIVEN_NAME,
  ContactField.FAMILY_NAME,
  ContactField.COMPANY,
  ContactField.PHONES,
  ContactField.THUMBNAIL,
  ContactField.IS_FAVOURITE,
] as const;

const addressOf = (id: string) => `content://com.android.contacts/contacts/${id}`;
const SAVED = -1;

/** Android names a number's kind in lower case: "mobile", "work". */
const toLabel = (kind = "") => kind.charAt(0).toUpperCase() + kind.slice(1);

type Details = Awaited<ReturnType<typeof Contact.getAllDetails<typeof FIELDS>>>[number];

function toContact({ id, fullName, company, phones, thumbnail, ...details }: Details): AddressBookContact {
  const { givenName, familyName, isFavourite } = details;
  const organizationName = company ?? "";
  // A contact may have no name in parts, only one to be shown.
  const isNameless = !givenName && !familyName && fullName !== organizationName;
  return {
    id,
    firstName: (isNameless ? fullName : givenName) ?? "",
    lastName: familyName ?? "",
    organizationName,
    phones: (phones ?? []).flatMap(({ number, label }) =>
      number ? [{ value: number, label: toLabel(label) }] : [],
    ),
    starred: isFavourite ?? false,
    ...(thumbnail && { thumbnailUri: thumbnail, imageUri: addressOf(id) }),
  };
}

async function isReadable(): Promise<boolean> {
  const status = await MavuPermissions.checkPermission("contacts");
  return status === "granted" || status === "limited";
}

/** The phone's own contacts and forms, as far as a common library reaches them. */
export function createContactsStandIn(): ContactsModule {
  let reading: Promise<void> | undefined;
  let isFollowing = false;

  async function readAll(): Promise<void> {
    if (!(await isReadable())) {
      // Allowed later, perhaps.
      reading = undefined;
      return;
    }
    if (!isFollowing) addContactsChangeListener(readAgain);
    isFollowing = true;
    const contacts = (await Contact.getAllDetails(FIELDS)).map(toContact);
    const former = useAddressBookStore.getState().contacts;
    const isSame = contacts.length === former.length && JSON.stringify(contacts) === JSON.stringify(former);
    if (!isSame) useAddressBookStore.setState({ contacts });
  }
  function readAgain(): Promise<void> {
    reading = readAll();
    return reading.catch(() => {
      reading = undefined;
    });
  }
  async function read(): Promise<AddressBookContact[]> {
    await (reading ?? readAgain());
    return useAddressBookStore.getState().contacts;
  }

  void readAgain();
  // After a prompt. Once they may be read, the phone tells of every change.
  appState.onChange((state) => state === "active" && !isFollowing && void readAgain());

  return createContactsModule({
    region: deviceRegion,
    read,
    async addNumber({ id }, number) {
      const { resultCode } = await startActivityAsync("android.intent.action.EDIT", {
        data: addressOf(id),
        type: "vnd.android.cursor.item/contact",
        extra: { phone: number, finishActivityOnSaveCompleted: true },
      });
      await readAgain();
      return resultCode === SAVED;
    },
    async presentCreateForm(number) {
      await Contact.presentCreateForm(number ? { phones: [{ label: "mobile", number }] } : undefined);
      await readAgain();
    },
    async presentEditForm(id) {
      await new Contact(id).editWithForm();
      await readAgain();
    },
  });
}
