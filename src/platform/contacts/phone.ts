import { addContactsChangeListener, Contact, ContactField } from "expo-contacts";
import { startActivityAsync } from "expo-intent-launcher";
import { appState } from "#/src/platform/app-state";
import { isAllowed, MavuPermissions } from "#/src/platform/permissions";
import { type AddressBookContact, useAddressBookStore } from "./address-book";
import { createContactsModule } from "./contacts-module";
import type { ContactsModule } from "./contract";
import { deviceRegion } from "./device-region";
import { formatE164 } from "./phone-numbers";

const FIELDS = [
  ContactField.FULL_NAME,
  ContactField.GIVEN_NAME,
  ContactField.FAMILY_NAME,
  ContactField.COMPANY,
  ContactField.PHONES,
  ContactField.THUMBNAIL,
  ContactField.IS_FAVOURITE,
] as const;

const ALL = "content://com.android.contacts/contacts";
const addressOf = (id: string) => `${ALL}/${id}`;

/** Labels for those of Android's kinds of numbers that a capital letter alone doesn't make readable. */
const KINDS: Record<string, string> = {
  companyMain: "Company main",
  faxHome: "Fax (home)",
  faxWork: "Fax (work)",
  isdn: "ISDN",
  mms: "MMS",
  otherFax: "Fax (other)",
  ttyTdd: "TTY",
  workMobile: "Work mobile",
  workPager: "Work pager",
};

/** Other kinds, such as "mobile", "work" or the user's own, only get a capital letter. */
const toLabel = (kind = "") => KINDS[kind] ?? kind.charAt(0).toUpperCase() + kind.slice(1);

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

const readAll = async (part?: { limit: number; offset: number }) =>
  (await Contact.getAllDetails(FIELDS, part)).map(toContact);

const isReadable = async () => isAllowed(await MavuPermissions.checkPermission("contacts"));

/** How many contacts are read at once: few enough not to hold up the app. */
const PART = 200;

/** Compares the contacts part by part, so that the app stays responsive. */
async function haveChanged(known: AddressBookContact[]): Promise<boolean> {
  if ((await Contact.getCount()) !== known.length) return true;
  const byId = new Map(known.map((contact) => [contact.id, contact]));
  for (let offset = 0; offset < known.length; offset += PART)
    for (const contact of await readAll({ limit: PART, offset }))
      if (JSON.stringify(contact) !== JSON.stringify(byId.get(contact.id))) return true;
  return false;
}

/** Shows one of the phone's own forms, which leads back into the app. */
async function openForm(action: "INSERT" | "EDIT", data: string, number?: string): Promise<void> {
  await startActivityAsync(`android.intent.action.${action}`, {
    data,
    extra: { finishActivityOnSaveCompleted: true, ...(number && { phone: number }) },
  });
}

/** The phone's own contacts and forms, as far as a common library reaches them. */
export function createContacts(): ContactsModule {
  let reading: Promise<void> | undefined;
  let isFollowing = false;

  async function update(): Promise<void> {
    if (!(await isReadable())) {
      // Forgotten, so that the next call reads the contacts if the user has allowed it by then.
      reading = undefined;
      return;
    }
    if (!isFollowing) addContactsChangeListener(catchUp);
    isFollowing = true;
    useAddressBookStore.setState({ contacts: await readAll() });
  }
  function readAgain(): Promise<void> {
    reading = update();
    return reading.catch(() => {
      reading = undefined;
    });
  }
  async function read(): Promise<AddressBookContact[]> {
    await (reading ?? readAgain());
    return useAddressBookStore.getState().contacts;
  }

  /** Updates run one after the other, so that each one sees all changes made before it was requested. */
  let caughtUp = readAgain();
  function catchUp(): Promise<void> {
    caughtUp = caughtUp.then(async () => {
      const { contacts } = useAddressBookStore.getState();
      if (!isFollowing || (await haveChanged(contacts).catch(() => true))) await readAgain();
    });
    return caughtUp;
  }
  // The user may have allowed the contacts meanwhile, or changed them: Android doesn't tell that to a background app.
  appState.onChange((state) => state === "active" && void catchUp());

  return createContactsModule({
    region: deviceRegion,
    read,
    async addNumber({ id }, number) {
      await openForm("EDIT", addressOf(id), number);
      await catchUp();
      const { contacts } = useAddressBookStore.getState();
      const e164 = (value: string) => formatE164(value, deviceRegion()) ?? value;
      // Not every Contacts app tells whether it has saved.
      return contacts.some(
        (contact) => contact.id === id && contact.phones.some(({ value }) => e164(value) === e164(number)),
      );
    },
    async presentCreateForm(number) {
      await openForm("INSERT", ALL, number);
      await catchUp();
    },
    async presentEditForm(id) {
      await openForm("EDIT", addressOf(id));
      await catchUp();
    },
  });
}
