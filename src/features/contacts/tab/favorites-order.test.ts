import { expect, it } from "vitest";
import { listFavoriteCandidates, reorderFavorites } from "./favorites-order";

const favorite = (contactId: string, phoneNumber: string) => ({
  id: `${contactId}:${phoneNumber}`,
  contactId,
  phoneNumber,
});

it.each([
  ["c,a,b", "c,a,b"],
  ["b,gone", "b,a,c"],
  ["gone", "a,b,c"],
  ["c,c", "c,a,b"],
])("puts favourites into the order %s and loses none", (wanted, order) => {
  const items = ["a", "b", "c"].map((id) => ({ id, contactId: id, phoneNumber: "" }));
  expect(
    reorderFavorites(items, wanted.split(","))
      .map(({ id }) => id)
      .join(),
  ).toBe(order);
});

it("offers a contact's numbers that are no favourites yet, each once", () => {
  const phones = ["(212) 555-0101", "+12125550101", "2125550102", "2125550103"].map((value) => ({
    label: "",
    value,
  }));
  const offered = (favorites: string[], wholeContacts: string[] = []) =>
    listFavoriteCandidates(
      { id: "7", phones },
      favorites.map((number) => favorite("7", number)),
      wholeContacts,
    ).map(({ value }) => value);
  expect(offered([])).toEqual(["(212) 555-0101", "2125550102", "2125550103"]);
  expect(offered(["+12125550101", "2125550102"])).toEqual(["2125550103"]);
  expect(offered(["+12125550103"], ["7"])).toEqual(["+12125550101", "2125550102"]);
});
