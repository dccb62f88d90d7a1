import { createContext, type ReactNode, use, useEffect, useId, useState } from "react";
import { createStore, type StoreApi, useStore } from "zustand";

type BackHandler = () => void;

interface BackState {
  override: { id: string; handler: BackHandler } | null;
  /** How many components forbid going back. */
  locks: number;
}

const createBackStore = () => createStore<BackState>(() => ({ override: null, locks: 0 }));

/** For components outside a provider. It is never changed. */
const NOTHING = createBackStore();

const BackNavigationContext = createContext<StoreApi<BackState> | null>(null);

/** Keeps the current step's own back handler, if it has one, and whether going back is forbidden. */
export function BackNavigationProvider({ children }: { children?: ReactNode }) {
  const [store] = useState(createBackStore);
  return <BackNavigationContext value={store}>{children}</BackNavigationContext>;
}

/** Called instead of the flow's BACK event. The handler registered last is used. */
export function useRegisterBackOverride(handler: BackHandler | undefined): void {
  const store = use(BackNavigationContext);
  const id = useId();
  useEffect(() => {
    if (!store || !handler) return;
    store.setState({ override: { id, handler } });
    return () => {
      if (store.getState().override?.id === id) store.setState({ override: null });
    };
  }, [store, id, handler]);
}

export const useBackOverride = (): BackHandler | undefined =>
  useStore(use(BackNavigationContext) ?? NOTHING, ({ override }) => override?.handler);

export function useRegisterBackNavigationLock(locked: boolean): void {
  const store = use(BackNavigationContext);
  useEffect(() => {
    if (!store || !locked) return;
    const add = (change: number) => store.setState(({ locks }) => ({ locks: locks + change }));
    add(1);
    return () => add(-1);
  }, [store, locked]);
}

export const useBackNavigationLocked = (): boolean =>
  useStore(use(BackNavigationContext) ?? NOTHING, ({ locks }) => locks > 0);
