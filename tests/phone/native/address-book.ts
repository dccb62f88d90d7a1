import type { Played } from "./expo-modules";
import type { Host } from "./host";
import { later } from "./runtime";

export interface Person {
  id: string;
  givenName: string;
  familyName: string;
  phones: { id: string; label: string; number: string }[];
}

export interface Intent {
  data?: string;
  extra?: { phone?: string };
}

/** The phone's own address book. */
export function createAddressBook(host: Host): Record<"ExpoContactsNext", Played> {
  const { people } = host.storage;
  const read = <T>(work: () => T) =>
    later(host, () => {
      if (!host.isGranted("android.permission.READ_CONTACTS"))
        throw new Error("Missing READ_CONTACTS permission");
      return work();
    });

  return {
    ExpoContactsNext: {
      classes: {
        Contact: class extends globalThis.expo.SharedObject {
          static getCount = () => read(() => people.length);
          static getAllDetails = (_fields: string[], part?: { offset: number; limit: number }) =>
            read(() => {
              if (!part) host.storage.timesPeopleRead++;
              const { offset, limit } = part ?? { offset: 0, limit: people.length };
              return people.slice(offset, offset + limit).map(({ phones, ...person }) => ({
                ...person,
                fullName: `${person.givenName} ${person.familyName}`,
                company: null,
                thumbnail: null,
                isFavourite: false,
                phones: phones.map((phone) => ({ ...phone })),
              }));
            });
        },
      },
    },
  };
}

/** What the user of the phone's Contacts app saves, in the form that the app had opened. */
export function saveContact(
  people: Person[],
  action: string,
  { data = "", extra: { phone } = {} }: Intent,
): void {
  const isNew = action.endsWith("INSERT");
  const id = isNew ? String(people.length + 1) : data.split("/").at(-1);
  if (isNew) people.push({ id: id ?? "", givenName: "New", familyName: "Friend", phones: [] });
  const phones = people.find((person) => person.id === id)?.phones;
  if (phone) phones?.push({ id: `${id}-${phones.length + 1}`, label: "mobile", number: phone });
}
