// @vitest-environment jsdom
import { afterEach, expect, it, vi } from "vitest";
import { onStorageFull, openKeyValue } from "./index";

const cache = openKeyValue("cache");
const settings = openKeyValue("settings");

/** A phone with room for so many letters. */
function limitTo(size: number) {
  const setItem = Storage.prototype.setItem;
  vi.spyOn(Storage.prototype, "setItem").mockImplementation(function (this: Storage, key, value) {
    const others = Object.keys(this).filter((other) => other !== key);
    const used = others.reduce((sum, other) => sum + (this.getItem(other) ?? "").length, 0);
    if (used + value.length > size) throw new DOMException("full", "QuotaExceededError");
    setItem.call(this, key, value);
  });
}

afterEach(() => vi.restoreAllMocks());

it("removes what can be had again for what can't", () => {
  limitTo(10);
  onStorageFull(() => cache.clearAll());
  cache.set("answer", "123456789");
  settings.set("size", "large");
  expect(localStorage.getItem("settings\\size")).toBe("large");
  expect(cache.getAllKeys()).toEqual([]);
});

it("holds what finds no room until the app is closed, and keeps the copy that was saved before", () => {
  settings.set("size", "large");
  limitTo(5);
  settings.set("size", "very large");
  settings.set("name", "Robin");
  expect([settings.getString("size"), openKeyValue("settings").getString("name")]).toEqual([
    "very large",
    "Robin",
  ]);
  expect(settings.getAllKeys().sort()).toEqual(["name", "size"]);
  expect(localStorage.getItem("settings\\size")).toBe("large");
  settings.remove("size");
  expect(settings.getString("size")).toBeUndefined();
});
