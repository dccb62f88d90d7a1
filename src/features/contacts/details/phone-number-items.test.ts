/*
 * Checks how a contact's numbers become items for a details screen, and how favourites are then
 * marked on them. The item builder's output feeds the other two functions, so a change in the form
 * of rawNumber shows up in all three tests. The fixtures are kept to a contact with a few phones
 * and one group of calls.
 */
import { expect, it } from "vitest";
import type { RecentCallGroup } from "#/src/api/types";
import type { ContactDetail } from "#/src/platform/contacts";
import {
  buildContactFavoriteItems,
  buildContactPhoneNumberItems,
  getValidContactApiNumbers,
} from "./phone-number-items";

const ann = (...phones: [label: string, value: string][]): ContactDetail => ({
  id: "7",
  displayName: "Ann",
  firstName: "Ann",
  lastName: "",
  organizationName: "",
  phones: phones.map(([label, value]) => ({ label, value })),
});

/**
 * The first call has no town, state or country, so the place has to come from the second.
 */
const recentCalls = [
  {
    phone_number: "+12125550101",
    calls: [{ other_side_city: null }, { other_side_city: "New York", other_side_state: "NY" }],
  },
] as unknown as RecentCallGroup[];

it("shows each number once, with its label and where the last call was", () => {
  // Both ways to write the first number end as +12125550101, so Home is dropped. Yet *611 keeps
  // index 2 in its id, as positions are counted before duplicates go.
  const contact = ann([" mobile ", "(212) 555-0101"], ["Home", "+12125550101"], ["", "*611"], ["", "611"]);
  const items = buildContactPhoneNumberItems({ contact, recentCalls });
  expect(items).toEqual([
    {
      id: "7-0-+12125550101",
      rawNumber: "+12125550101",
      displayNumber: "(212) 555-0101",
      locationLabel: "Mobile · New York, NY",
      isRecent: true,
    },
    { id: "7-2-*611", rawNumber: "*611", displayNumber: "*611", locationLabel: undefined, isRecent: false },
    expect.objectContaining({ displayNumber: "611" }),
  ]);
  expect(getValidContactApiNumbers(items)).toEqual(["+12125550101"]);
});

it("shows the number itself where no contact has one", () => {
  const numbers = (contact: ContactDetail | null, fallbackPhoneNumber?: string) =>
    buildContactPhoneNumberItems({ contact, fallbackPhoneNumber, recentCalls: [] }).map(
      ({ rawNumber }) => rawNumber,
    );
  expect(numbers(null, "2125550101")).toEqual(["+12125550101"]);
  expect(numbers(ann(), "2125550101")).toEqual(["+12125550101"]);
  expect(numbers(null)).toEqual([]);
});

it("stars a number, or all of them for an older favourite that names the contact", () => {
  const phoneNumberItems = buildContactPhoneNumberItems({
    contact: ann(["", "2125550101"], ["", "2125550102"]),
    recentCalls,
  });
  // Favourites are compared by id, here 7:+12125550102, which leaves the first number unstarred
  // until the contact's own id 7 is among the legacy ids.
  const stars = (contactId?: string, legacyFavoriteIds: string[] = []) =>
    buildContactFavoriteItems({
      contactId,
      favoriteItems: [{ id: "7:+12125550102", contactId: "7", phoneNumber: "+12125550102" }],
      legacyFavoriteIds,
      phoneNumberItems,
    }).map(({ isFavorite }) => isFavorite);
  expect(stars("7")).toEqual([false, true]);
  expect(stars("7", ["7"])).toEqual([true, true]);
  expect(stars()).toEqual([]);
});
