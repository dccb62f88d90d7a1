import { storeStorage } from "#/src/app-shell/store-storage";

export type Fields = Record<string, unknown>;

export const isObject = (value: unknown): value is Fields => typeof value === "object" && value !== null;

/** The state within a store's written record; empty where there is none or it can't be read. */
export function parseStoredState(text: string | undefined): Fields {
  try {
    const record: unknown = text ? JSON.parse(text) : undefined;
    return isObject(record) && isObject(record.state) ? record.state : {};
  } catch {
    return {};
  }
}

export const readStoredState = (key: string): Fields => parseStoredState(storeStorage.getString(key));
