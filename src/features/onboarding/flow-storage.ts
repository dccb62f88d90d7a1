// Stub: replaced by its owner.
import type { StateStorage } from "zustand/middleware";

export type FlowStorageAdapter = Pick<StateStorage, "getItem" | "setItem" | "removeItem">;

let installed: FlowStorageAdapter | undefined;

export function configureFlowStorage(adapter: FlowStorageAdapter): void {
  installed = adapter;
}

/** Reads null and writes nothing until a storage is installed. */
export const flowStorage: FlowStorageAdapter = {
  getItem: (key) => installed?.getItem(key) ?? null,
  setItem: (key, value) => installed?.setItem(key, value),
  removeItem: (key) => installed?.removeItem(key),
};
