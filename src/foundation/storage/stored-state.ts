import { openKeyValue } from "#/src/platform/key-value";
import { storeStorage } from "./store-storage";

export type Fields = Record<string, unknown>;

/** The version under which the stores persist themselves. */
const PERSIST_VERSION = 0;

/** What a former install left on this phone; nothing here is ever written. */
const former = openKeyValue("mmkv.default");

function parseState(text: string | undefined): Fields | null {
  try {
    const { state } = JSON.parse(text || "{}") as { state?: unknown };
    return typeof state === "object" && !Array.isArray(state) ? (state as Fields | null) : null;
  } catch {
    return null;
  }
}

export const readLegacyState = (key: string): Fields | null => parseState(former.getString(key));

export function readPersistedState(key: string): Fields | null {
  try {
    return parseState(storeStorage.getString(key));
  } catch {
    return null;
  }
}

export function writePersistedState(key: string, state: object): void {
  storeStorage.set(key, JSON.stringify({ state, version: PERSIST_VERSION }));
}
