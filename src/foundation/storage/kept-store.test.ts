import { expect, it } from "vitest";
import { createKeptStore } from "./kept-store";
import { getSignOutResets } from "./sign-out-resets";
import { storeStorage } from "./store-storage";

const keep = (key: string, state: object) =>
  storeStorage.set(`mavu.store.${key}`, JSON.stringify({ state, version: 0 }));
const readKept = (key: string) => {
  const text = storeStorage.getString(`mavu.store.${key}`);
  return text && JSON.parse(text).state;
};

it("a sign-out takes what is its user's, loaded or not, and leaves the phone its own", () => {
  keep("nickname", { name: "Robin" });
  keep("never-opened", { text: "Robin's" });
  keep("notifications", { deviceToken: "of this phone" });
  keep("favorites.legacy-imported", { imported: true });
  const useNickname = createKeptStore("nickname", () => ({ name: "" }));
  const useNotifications = createKeptStore("notifications", () => ({ deviceToken: "" }));
  expect(useNickname.getState().name).toBe("Robin");

  for (const { reset } of getSignOutResets()) reset();

  expect(useNickname.getState().name).toBe("");
  expect(readKept("nickname")).toEqual({ name: "" });
  expect(readKept("never-opened")).toBeUndefined();
  expect(useNotifications.getState().deviceToken).toBe("of this phone");
  expect(readKept("favorites.legacy-imported")).toEqual({ imported: true });
});
