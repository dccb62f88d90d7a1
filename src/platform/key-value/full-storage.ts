import type { KeyValueInstance } from "./contract";

const spares: (() => void)[] = [];

/** For data that can be fetched again: `makeRoom` removes it when the phone's storage is full. */
export function onStorageFull(makeRoom: () => void): void {
  spares.push(makeRoom);
}

const unsaved = new Map<string, Map<string, string>>();

/** Keeps in memory what a full phone can't save, so that the app works on until it is closed. */
export function holdWhenFull(id: string, instance: KeyValueInstance): KeyValueInstance {
  const held = unsaved.get(id) ?? new Map<string, string>();
  unsaved.set(id, held);

  function isSaved(key: string, value: string): boolean {
    try {
      instance.set(key, value);
      return true;
    } catch {
      return false;
    }
  }

  return {
    getString: (key) => held.get(key) ?? instance.getString(key),
    set(key, value) {
      held.delete(key);
      if (isSaved(key, value)) return;
      for (const makeRoom of spares) makeRoom();
      if (!isSaved(key, value)) held.set(key, value);
    },
    remove(key) {
      held.delete(key);
      instance.remove(key);
    },
    getAllKeys: () => [...new Set([...instance.getAllKeys(), ...held.keys()])],
    clearAll() {
      held.clear();
      instance.clearAll();
    },
  };
}
