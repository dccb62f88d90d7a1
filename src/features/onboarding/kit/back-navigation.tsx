import { createContext, type ReactNode, use, useEffect, useId, useState } from "react";
import { createStore, type StoreApi, useStore } from "zustand";

type BackHandler = () => void;

interface BackState {
  override: { id: string; handler: BackHandler } | null;
  /** How many components forbid going back. */
  locks: number;
}

const createBackStore = () => createStore<BackState>(() => ({ override: null, locks: 0 }));

/** What is read outside a provider; nobody writes it. */
const NOTHING = createBackStore();

const BackNavigationContext = createContext<StoreApi<BackState> | null>(null);

/** Knows which step goes back in its own way, and whether anything forbids going back. */
export function BackNavigationProvider({ children }: { children?: ReactNode }) {
  const [store] = useState(createBackStore);
  return <BackNavigationContext value={store}>{children}</BackNavigationContext>;
}

/** Takes the place of the flow's own way back, until another component does the same. */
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
