import { createJSONStorage, type StateStorage } from "zustand/middleware";
import { openKeyValue } from "#/src/platform/key-value";

export const storeStorage = openKeyValue("mavu.stores");

export const storeStorageAdapter = {
  getItem: (key) => storeStorage.getString(key) ?? null,
  setItem: (key, value) => storeStorage.set(key, value),
  removeItem: (key) => storeStorage.remove(key),
} satisfies StateStorage;

let installed: StateStorage | undefined;

/** Installs the adapter that every persisted store uses; the first step of start-up. */
export function configureStoreStorage(adapter: StateStorage): void {
  installed = adapter;
}

/** Resolves the adapter at each use, so a store's module may load before start-up has installed it. */
export function createLazyJSONStorage<S>() {
  return createJSONStorage<S>(() => ({
    getItem: (key) => (installed ?? storeStorageAdapter).getItem(key),
    setItem: (key, value) => (installed ?? storeStorageAdapter).setItem(key, value),
    removeItem: (key) => (installed ?? storeStorageAdapter).removeItem(key),
  }));
}
