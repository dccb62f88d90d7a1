import { storeStorage } from "./store-storage";

/** The user's persisted stores, in the order in which a sign-out resets them. */
const PERSISTED_STORES: readonly string[] = [
  "appearance",
  "call-display-settings",
  "call-ended-promotions",
  "favorites",
  "known-callers",
  "live-transcribe-settings",
  "promotions",
  "reported-place",
  "shown-contacts",
  "store-review",
  "pending-deep-link",
  "quick-replies",
  "transcript-preferences",
];

interface ResettableStore<State> {
  getInitialState(): State;
  setState(state: State, replace: true): void;
}

const resets = new Map<string, () => void>();
const disconnects = new Set<() => void>();

/**
 * For a store that holds something of the user: call it where the store is made. A persisted store goes by its name
 * without the "mavu.store." prefix. Stores are reset after the calls have ended.
 */
export function resetStoreAtSignOut<State>(name: string, store: ResettableStore<State>): void {
  resetAtSignOut(name, () => {
    // On a full phone the new state may find no room, and the old one would stay.
    removeStored(name);
    store.setState(store.getInitialState(), true);
  });
}

/** As `resetStoreAtSignOut`, for what a store's initial state alone doesn't undo. */
export function resetAtSignOut(name: string, reset: () => void): void {
  resets.set(name, reset);
}

/** For a live connection that speaks for the user: it is closed before the user's token is forgotten. */
export function disconnectAtSignOut(disconnect: () => void): void {
  disconnects.add(disconnect);
}

export const getSignOutDisconnects = (): readonly (() => void)[] => [...disconnects];

const removeStored = (name: string) => storeStorage.remove(`mavu.store.${name}`);

/** The persisted stores in their order, then whatever else registered. */
export function getSignOutResets(): { name: string; reset: () => void }[] {
  const persisted = PERSISTED_STORES.map((name) => ({
    name,
    // No screen has loaded this store yet, but its stored copy is the user's all the same.
    reset: resets.get(name) ?? (() => removeStored(name)),
  }));
  const others = [...resets].filter(([name]) => !PERSISTED_STORES.includes(name));
  return [...persisted, ...others.map(([name, reset]) => ({ name, reset }))];
}
