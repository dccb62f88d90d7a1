import { createListeners } from "#/src/platform/subscription";

export interface SnapshotStore<Snapshot> {
  getSnapshot(): Snapshot;
  /** Listeners run at once, in the order they came; the answer takes the listener away. */
  subscribe(listener: () => void): () => void;
  set(snapshot: Snapshot): void;
}

export function createSnapshotStore<Snapshot>(initial: Snapshot): SnapshotStore<Snapshot> {
  const listeners = createListeners();
  let current = initial;
  return {
    getSnapshot: () => current,
    subscribe: (listener) => listeners.add(listener).remove,
    set(snapshot) {
      if (Object.is(snapshot, current)) return;
      current = snapshot;
      listeners.emit();
    },
  };
}
