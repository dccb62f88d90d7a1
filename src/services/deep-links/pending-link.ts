/*
 * Keeps a single link with its capture time: a new capture replaces the old one, and a read past
 * the time limit clears it. Reading a link that is still valid leaves it stored until clear is
 * called.
 */
import { createKeptStore } from "#/src/foundation/storage/kept-store";

interface PendingLinkState {
  url: string | null;
  /** Epoch milliseconds. */
  capturedAt: number | null;
}

export const PENDING_TTL_MS = 600_000;

const EMPTY: PendingLinkState = { url: null, capturedAt: null };

/** A link that waits until somebody is signed in. */
export const usePendingLinkStore = createKeptStore("pending-deep-link", () => EMPTY);

export const pendingLinkActions = {
  capture: (url: string) => usePendingLinkStore.setState({ url, capturedAt: Date.now() }),
  clear: () => usePendingLinkStore.setState(EMPTY),
};

export function readPendingLink(now = Date.now()): string | null {
  const { url, capturedAt } = usePendingLinkStore.getState();
  if (!url || capturedAt === null) return null;
  // At exactly 600,000 ms the link still counts; one millisecond later it is dropped.
  if (now - capturedAt <= PENDING_TTL_MS) return url;
  pendingLinkActions.clear();
  return null;
}
