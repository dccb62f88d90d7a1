import { describe, expect, it } from "vitest";
import type { RecentCallGroup } from "#/src/api/types";
import { CLINIC, endedCall, MAYA, parties, party } from "../testing";
import { getContactsPromotionContactState, getRecentCallCountForEndedContact } from "./contacts-promotion";

const group = (phone_number: string, ...sids: string[]) =>
  ({ phone_number, calls: sids.map((call_sid) => ({ call_sid })) }) as RecentCallGroup;

describe("counting the calls with the other party", () => {
  it.each([
    ["adds this call to those listed", [group(MAYA, "a", "b")], 3],
    ["counts this call once when it is listed", [group(MAYA, "call-1", "a", "b")], 3],
    ["knows the number however it is written", [group("(917) 555-0142", "a")], 2],
    ["finds all places of a number", [group(MAYA, "a"), group(CLINIC, "b"), group(MAYA, "c")], 3],
    ["counts this call alone", [], 1],
  ])("%s", (_, recentCalls, count) => {
    expect(getRecentCallCountForEndedContact(endedCall(), recentCalls)).toBe(count);
  });

  it("counts nothing without a number", () => {
    expect(getRecentCallCountForEndedContact(endedCall({ otherSideNumber: "" }), [])).toBeNull();
  });
});

describe("what is known of the other party", () => {
  const contact = { id: "c1", displayName: "Maya Torres", phoneNumbers: [] };
  const describeParty = (
    fields: object,
    favorites: { favoriteIds?: string[]; favoriteItems?: { id: string }[] } = {},
  ) =>
    getContactsPromotionContactState({
      entry: endedCall({ participants: parties(party("9175550142", fields)) }),
      favoriteIds: favorites.favoriteIds ?? [],
      favoriteItems: (favorites.favoriteItems ?? []) as never,
      hasContactsPermission: true,
    });

  it("finds them by their number in another form", () => {
    expect(describeParty({ contact, displayName: "Maya Torres" })).toMatchObject({
      displayName: "Maya Torres",
      favoriteContactId: "c1",
      isFavorite: false,
      isSavedContact: true,
    });
  });

  it.each([
    ["as a whole contact", { favoriteIds: ["c1"] }, true],
    ["by this number", { favoriteItems: [{ id: `c1:${MAYA}` }] }, true],
    ["by another number", { favoriteItems: [{ id: `c1:${CLINIC}` }] }, false],
  ])("a favourite %s", (_, favorites, isFavorite) => {
    expect(describeParty({ contact }, favorites).isFavorite).toBe(isFavorite);
  });

  it("has only the number of a party that nobody knows", () => {
    const state = getContactsPromotionContactState({
      entry: endedCall(),
      favoriteIds: [],
      favoriteItems: [],
      hasContactsPermission: true,
    });
    expect(state).toMatchObject({ displayName: MAYA, isSavedContact: false, favoriteContactId: null });
  });
});
