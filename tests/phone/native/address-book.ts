import type { Played } from "./expo-modules";
import type { Host } from "./host";
import { later } from "./runtime";

const person = (id: string, givenName: string, familyName: string, number: string) => ({
  id,
  givenName,
  familyName,
  fullName: `${givenName} ${familyName}`,
  company: null,
  thumbnail: null,
  isFavourite: false,
  phones: [{ id: `${id}-1`, label: "mobile", number }],
});

/** The people in the phone's own address book. */
const PEOPLE = [
  person("1", "Rosa", "Delgado", "(305) 555-0129"),
  person("2", "Walter", "Novak", "+1 414-555-0131"),
];

export function createAddressBook(host: Host): Played {
  return {
    classes: {
      Contact: class extends globalThis.expo.SharedObject {
        static getAllDetails() {
          return later(host, () => {
            if (!host.isGranted("android.permission.READ_CONTACTS"))
              throw new Error("Missing READ_CONTACTS permission");
            return PEOPLE;
          });
        }
      },
    },
  };
}
