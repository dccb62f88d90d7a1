import { create } from "zustand";
import { persist } from "zustand/middleware";
import { resetStoreAtSignOut } from "#/src/foundation/storage/sign-out-resets";
import { createLazyJSONStorage, mergeStored } from "#/src/foundation/storage/store-storage";

interface PendingLinkState {
  url: string | null;
  /** Epoch milliseconds. */
  capturedAt: number | null;
}

export const PENDING_TTL_MS = 600_000;

const EMPTY: PendingLinkState = { url: null, capturedAt: null };

/** A link that waits until somebody is signed in. */
export const usePendingLinkStore = create<PendingLinkState>()(
  persist(() => EMPTY, {
    name: "mavu.store.pending-deep-link",
    storage: createLazyJSONStorage(),
    merge: mergeStored,
  }),
);

export const pendingLinkActions = {
  capture: (url: string) => usePendingLinkStore.setState({ url, capturedAt: Date.now() }),
  clear: () => usePendingLinkStore.setState(EMPTY),
};

resetStoreAtSignOut("pending-deep-link", usePendingLinkStore);

export function readPendingLink(now = Date.now()): string | null {
  const { url, capturedAt } = usePendingLinkStore.getState();
  if (!url || capturedAt === null) return null;
  if (now - capturedAt <= PENDING_TTL_MS) return url;
  pendingLinkActions.clear();
  return null;
}
