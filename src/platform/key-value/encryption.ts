import { getRandomBytes } from "expo-crypto";
import { getItem, setItem } from "expo-secure-store";
import { createMMKV, deleteMMKV } from "react-native-mmkv";
import type { KeyValueInstance } from "./contract";

const KEY_NAME = "mavu.key-value.key";
const ALGORITHM = "AES-256";

/** Remembers which instances were encrypted: opened the wrong way, an instance reads as garbage. */
const marks = createMMKV({ id: "mavu.key-value.encrypted" });

/** Undefined until it is asked for; null when the store could not be read. */
let key: string | null | undefined;

/** How often the secure store is asked: on a phone that has just started, the first request may fail. */
const READINGS = 3;

/** Throws where the store fails: the key may be there all the same. */
function readKey(attempt = 1): string | null {
  try {
    return getItem(KEY_NAME);
  } catch (error) {
    if (attempt >= READINGS) throw error;
    return readKey(attempt + 1);
  }
}

function createKey(): string {
  // What was written under a lost key, as after moving to another phone, can't be read by anybody.
  for (const id of marks.getAllKeys()) deleteMMKV(id);
  marks.clearAll();

  // 24 bytes make the 32 characters that the algorithm takes.
  const created = btoa(String.fromCharCode(...getRandomBytes(24)));
  try {
    setItem(KEY_NAME, created);
  } catch {
    // Without a secure store the key lasts for this run, and the next one starts empty.
  }
  return created;
}

function findKey(): string | null {
  try {
    return readKey() ?? createKey();
  } catch {
    return null;
  }
}

/** For a run in which the key can't be read: the encrypted files stay untouched for the next run. */
function openInMemory(): KeyValueInstance {
  const items = new Map<string, string>();
  return {
    getString: (name) => items.get(name),
    set: (name, value) => void items.set(name, value),
    remove: (name) => void items.delete(name),
    getAllKeys: () => [...items.keys()],
    clearAll: () => items.clear(),
  };
}

/** Opens an instance under this installation's own key; what was stored in the clear is taken over. */
export function openEncrypted(id: string): KeyValueInstance {
  if (key === undefined) key = findKey();
  if (key === null) return openInMemory();
  if (marks.contains(id)) return createMMKV({ id, encryptionKey: key, encryptionType: ALGORITHM });
  const instance = createMMKV({ id });
  instance.encrypt(key, ALGORITHM);
  marks.set(id, true);
  return instance;
}
