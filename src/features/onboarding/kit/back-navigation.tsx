import { createContext, type ReactNode, use, useEffect, useId, useState, useSyncExternalStore } from "react";
import { createSnapshotStore } from "./snapshot-store";

type BackHandler = () => void;

interface BackState {
  override: { id: string; handler: BackHandler } | null;
  locked: boolean;
}

export interface BackNavigationStore {
  getSnapshot(): BackState;
  subscribe(listener: () => void): () => void;
  registerOverride(id: string, handler: BackHandler): void;
  releaseOverride(id: string): void;
  registerLock(id: string): void;
  releaseLock(id: string): void;
}

const INITIAL: BackState = { override: null, locked: false };

export function createBackNavigationStore(): BackNavigationStore {
  const { getSnapshot, subscribe, set } = createSnapshotStore(INITIAL);
  const locks = new Set<string>();
  const updateLocked = () => {
    const locked = locks.size > 0;
    if (locked !== getSnapshot().locked) set({ ...getSnapshot(), locked });
  };
  return {
    getSnapshot,
    subscribe,
    registerOverride(id, handler) {
      const { override } = getSnapshot();
      if (override?.id !== id || override.handler !== handler)
        set({ ...getSnapshot(), override: { id, handler } });
    },
    releaseOverride(id) {
      if (getSnapshot().override?.id === id) set({ ...getSnapshot(), override: null });
    },
    registerLock(id) {
      locks.add(id);
      updateLocked();
    },
    releaseLock(id) {
      locks.delete(id);
      updateLocked();
    },
  };
}

const INERT: BackNavigationStore = {
  getSnapshot: () => INITIAL,
  subscribe: () => () => {},
  registerOverride: () => {},
  releaseOverride: () => {},
  registerLock: () => {},
  releaseLock: () => {},
};

const BackNavigationContext = createContext(INERT);

/** Knows which step goes back in its own way, and whether anything forbids going back. */
export function BackNavigationProvider({ children }: { children?: ReactNode }) {
  const [store] = useState(createBackNavigationStore);
  return <BackNavigationContext value={store}>{children}</BackNavigationContext>;
}

/** Takes the place of the flow's own way back, until another component does the same. */
export function useRegisterBackOverride(handler: BackHandler | undefined): void {
  const store = use(BackNavigationContext);
  const id = useId();
  useEffect(() => {
    if (handler) store.registerOverride(id, handler);
    else store.releaseOverride(id);
  }, [store, id, handler]);
  useEffect(() => () => store.releaseOverride(id), [store, id]);
}

export function useBackOverride(): BackHandler | undefined {
  const { subscribe, getSnapshot } = use(BackNavigationContext);
  const read = () => getSnapshot().override?.handler;
  return useSyncExternalStore(subscribe, read, read);
}

export function useRegisterBackNavigationLock(locked: boolean): void {
  const store = use(BackNavigationContext);
  const id = useId();
  useEffect(() => {
    if (!locked) return;
    store.registerLock(id);
    return () => store.releaseLock(id);
  }, [store, id, locked]);
}

export function useBackNavigationLocked(): boolean {
  const { subscribe, getSnapshot } = use(BackNavigationContext);
  const read = () => getSnapshot().locked;
  return useSyncExternalStore(subscribe, read, read);
}
