import { createJSONStorage, type StateStorage } from "zustand/middleware";
import { openKeyValue } from "#/src/platform/key-value";

export const storeStorage = openKeyValue("mavu.stores");
/** Before the key of each store. */
export const STORE_PREFIX = "mavu.store.";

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

type Fields = Record<string, unknown>;

const kindOf = (value: unknown) => (Array.isArray(value) ? "list" : typeof value);
const isRecord = (value: unknown): value is Fields => kindOf(value) === "object" && value !== null;

function checked(stored: unknown, own: unknown): unknown {
  if (own === null || own === undefined) return stored;
  if (stored === null || kindOf(stored) !== kindOf(own)) return own;
  return isRecord(own) ? withOwnKinds(stored as Fields, own) : stored;
}

const withOwnKinds = (stored: Fields, own: Fields): Fields => ({
  ...own,
  ...Object.fromEntries(Object.entries(stored).map(([name, value]) => [name, checked(value, own[name])])),
});

/** Merges a stored state into a store's own, without values of another type: no screen could read them. */
export const mergeStored = <State>(stored: unknown, current: State): State =>
  isRecord(stored) ? (withOwnKinds(stored, current as Fields) as State) : current;
