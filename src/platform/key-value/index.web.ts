import type { KeyValueInstance } from "./contract";
import { holdWhenFull } from "./full-storage";

export { onStorageFull } from "./full-storage";
export type { KeyValueInstance };

const memory = new Map<string, string>();

/** Node has no storage of its own, so tests and tools keep their values in memory. */
const memoryStorage = {
  getItem: (key: string) => memory.get(key) ?? null,
  setItem: (key: string, value: string) => void memory.set(key, value),
  removeItem: (key: string) => void memory.delete(key),
  keys: () => [...memory.keys()],
};

/** Looked up at each use: a test may bring a browser's storage along or leave it out. */
const storage = () => {
  const page = globalThis.localStorage as Storage | undefined;
  if (!page) return memoryStorage;
  return {
    getItem: (key: string) => page.getItem(key),
    setItem: (key: string, value: string) => page.setItem(key, value),
    removeItem: (key: string) => page.removeItem(key),
    keys: () => Object.keys(page),
  };
};

export function openKeyValue(id: string): KeyValueInstance {
  const prefix = `${id}\\`;
  const ownKeys = () =>
    storage()
      .keys()
      .filter((key) => key.startsWith(prefix));
  return holdWhenFull(id, {
    getString: (key) => storage().getItem(prefix + key) ?? undefined,
    set: (key, value) => storage().setItem(prefix + key, value),
    remove: (key) => storage().removeItem(prefix + key),
    getAllKeys: () => ownKeys().map((key) => key.slice(prefix.length)),
    clearAll: () => {
      for (const key of ownKeys()) storage().removeItem(key);
    },
  });
}
