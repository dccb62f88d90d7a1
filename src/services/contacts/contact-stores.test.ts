// @vitest-environment jsdom
import { describe, expect, it, vi } from "vitest";
import { storeStorage } from "#/src/foundation/storage/store-storage";
import { openKeyValue } from "#/src/platform/key-value";

const formerApp = openKeyValue("mmkv.default");

const store = (key: string, state: object, version = 0) =>
  storeStorage.set(key, JSON.stringify({ state, version }));
const stored = (key: string) => JSON.parse(storeStorage.getString(key) ?? "null");

/** As the app starts: the stores read what is on the phone. */
async function start() {
  vi.resetModules();
  return {
    ...(await import("./favorites-store")),
    ...(await import("./promotions-store")),
  };
}

describe("favourites", () => {
  it("hold each number of a contact once, however it is written", async () => {
    const { favoritesActions, useFavoritesStore } = await start();
    const ann = { contactId: "c1", phoneNumber: "(212) 555-0123", label: "Home" };
    favoritesActions.addFavorite(ann);
    favoritesActions.addFavorite({ ...ann, phoneNumber: "+12125550123" });
    expect(useFavoritesStore.getState().favoriteItems).toEqual([
      { id: "c1:+12125550123", contactId: "c1", phoneNumber: "+12125550123", label: "Home" },
    ]);
    favoritesActions.toggleFavorite(ann);
    expect(stored("mavu.store.favorites")).toEqual({
      state: { favoriteItems: [], favoriteIds: [] },
      version: 2,
    });
  });

  it("turn whole contacts into their first numbers once these are known", async () => {
    const { favoritesActions, useFavoritesStore } = await start();
    favoritesActions.addFavorite({ contactId: "c1", phoneNumber: "+12125550123" });
    favoritesActions.setIds(["c2", "c1", "c3", "c4"]);
    favoritesActions.hydrateLegacyFavorites([
      { id: "c1", phoneNumbers: ["2125550123"], phoneNumberLabels: {} },
      { id: "c2", phoneNumbers: ["3125550107"], phoneNumberLabels: { "3125550107": "Work" } },
      { id: "c4", phoneNumbers: [], phoneNumberLabels: {} },
    ]);
    const { favoriteItems, favoriteIds } = useFavoritesStore.getState();
    expect(favoriteItems.map(({ id, label }) => [id, label])).toEqual([
      ["c1:+12125550123", undefined],
      ["c2:+13125550107", "Work"],
    ]);
    expect(favoriteIds).toEqual(["c3", "c4"]);
  });

  it.each([
    ["is called by the contact's new number", { Mobile: "+13125550107" }, ["c1:+13125550107"]],
    ["stays what it is, however it is written now", { Home: "2125550123" }, ["c1:+12125550123"]],
    ["takes the number of its kind", { Work: "3125550107", mobile: "3125550108" }, ["c1:+13125550108"]],
    ["takes the only number of another kind", { Work: "3125550107" }, ["c1:+13125550107"]],
    ["goes where no number is of its kind", { Work: "3125550107", Home: "3125550108" }, []],
  ])("whose contact was changed: %s", async (_what, numbers, expected) => {
    const { favoritesActions, useFavoritesStore } = await start();
    favoritesActions.addFavorite({
      contactId: "c1",
      phoneNumber: "+12125550123",
      label: "Mobile · New York",
    });
    favoritesActions.addFavorite({ contactId: "c2", phoneNumber: "+12125550123" });
    const labels = Object.entries(numbers).map(([label, value]) => [value, label]);
    favoritesActions.updateNumbers([
      { id: "c1", phoneNumbers: Object.values(numbers), phoneNumberLabels: Object.fromEntries(labels) },
    ]);
    const ids = () => useFavoritesStore.getState().favoriteItems.map(({ id }) => id);
    expect(ids()).toEqual([...expected, "c2:+12125550123"]);
    favoritesActions.removeContact("c1");
    expect(ids()).toEqual(["c2:+12125550123"]);
  });

  it("make way for a number that is a favourite already", async () => {
    const { favoritesActions, useFavoritesStore } = await start();
    for (const phoneNumber of ["2125550123", "3125550107"])
      favoritesActions.addFavorite({ contactId: "c1", phoneNumber, label: "Mobile" });
    favoritesActions.updateNumbers([
      { id: "c1", phoneNumbers: ["3125550107"], phoneNumberLabels: { "3125550107": "Mobile" } },
    ]);
    expect(useFavoritesStore.getState().favoriteItems.map(({ id }) => id)).toEqual(["c1:+13125550107"]);
  });

  it("come over from a former install, for its user only", async () => {
    const favorites = [
      { contactId: " c1 ", digits: " ", number: " (212) 555-0123 ", label: "Home" },
      { contactId: "c1", digits: "+12125550123" },
      { contactId: "c2" },
      { digits: "2125550199" },
      null,
    ];
    const text = JSON.stringify({ state: { sortedFavorites: [], favorites } });
    formerApp.set("quendo-favorites-storage", text);
    const first = await start();
    expect(first.useFavoritesStore.getState().favoriteItems).toEqual([
      {
        id: "c1:+12125550123",
        contactId: "c1",
        phoneNumber: "+12125550123",
        label: "Home",
        displayNumber: "(212) 555-0123",
      },
    ]);
    expect(formerApp.getString("quendo-favorites-storage")).toBe(text);

    first.useFavoritesStore.setState(first.useFavoritesStore.getInitialState(), true);
    const next = await start();
    expect(next.useFavoritesStore.getState().favoriteItems).toEqual([]);
  });

  it.each(["{", '{"state":null}', '{"state":{"favorites":{}}}'])(
    "start empty when a former install left %s",
    async (text) => {
      formerApp.set("quendo-favorites-storage", text);
      expect((await start()).useFavoritesStore.getState().favoriteItems).toEqual([]);
      expect(stored("mavu.store.favorites.legacy-imported")).toEqual({
        state: { imported: true },
        version: 1,
      });
    },
  );
});

describe("promotions", () => {
  it("remember what an earlier version dismissed, until another user signs in", async () => {
    store("mavu.store.dialer.first-call-promotion", { isDismissed: true });
    const { usePromotionsStore, promotionsActions } = await start();
    expect(usePromotionsStore.getState().dialer.firstCallPromotionDismissed).toBe(true);
    promotionsActions.contacts.showCallFailedPromotion();
    expect(stored("mavu.store.promotions").state).toEqual({ dialer: { firstCallPromotionDismissed: true } });

    usePromotionsStore.setState(usePromotionsStore.getInitialState(), true);
    const next = (await start()).usePromotionsStore.getState();
    expect(next).toEqual({
      contacts: { callFailedPromotionVisible: false },
      dialer: { firstCallPromotionDismissed: false },
    });
  });

  it.each([
    [{ successfulCallsCount: 0 }, true],
    [{ successfulCallsCount: 1 }, false],
    [{}, false],
    [{ promotionMock: "First Call", successfulCallsCount: 9 }, true],
  ])("of a first call for %o: %s", async (facts, expected) => {
    expect((await start()).shouldShowFirstCallContactsPromotion(facts)).toBe(expected);
  });
});
