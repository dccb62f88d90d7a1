import { getRandomBytes } from "expo-crypto";
import { getItem, setItem } from "expo-secure-store";
import { createMMKV, deleteMMKV, type MMKV } from "react-native-mmkv";

const KEY_NAME = "mavu.key-value.key";
const ALGORITHM = "AES-256";

/** Remembers which instances were encrypted: opened the wrong way, an instance reads as garbage. */
const marks = createMMKV({ id: "mavu.key-value.encrypted" });

let key: string | undefined;

function readKey(): string | undefined {
  try {
    return getItem(KEY_NAME) ?? undefined;
  } catch {
    return undefined;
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

/** Opens an instance under this installation's own key; what was stored in the clear is taken over. */
export function openEncrypted(id: string): MMKV {
  key ??= readKey() ?? createKey();
  if (marks.contains(id)) return createMMKV({ id, encryptionKey: key, encryptionType: ALGORITHM });
  const instance = createMMKV({ id });
  instance.encrypt(key, ALGORITHM);
  marks.set(id, true);
  return instance;
}
