import { storeStorage } from "#/src/app-shell/store-storage";

/** The user's persisted stores, in the order in which a sign-out resets them. */
const PERSISTED_STORES = [
  "appearance",
  "call-display-settings",
  "call-ended-promotions",
  "favorites",
  "live-transcribe-settings",
  "promotions",
  "shown-contacts",
  "store-review",
  "pending-deep-link",
  "quick-replies",
  "transcript-preferences",
] as const;

interface ResettableStore<State> {
  getInitialState(): State;
  setState(state: State, replace: true): void;
}

const resets = new Map<string, () => void>();

/**
 * Registers, when a store's module loads, that a sign-out sets it back. Persisted stores go by their name without
 * the "mavu.store." prefix; any other store goes by a name of its own and follows them.
 */
export function resetStoreAtSignOut<State>(name: string, store: ResettableStore<State>): void {
  resetAtSignOut(name, () => store.setState(store.getInitialState(), true));
}

/** As `resetStoreAtSignOut`, for what a store's initial state alone doesn't undo. */
export function resetAtSignOut(name: string, reset: () => void): void {
  resets.set(name, reset);
}

/** In order; each entry names what it resets. */
export function getSignOutResets(): { name: string; reset: () => void }[] {
  const persisted = PERSISTED_STORES.map((name) => ({
    name,
    // Nobody has opened the screen that loads this store: its stored copy must go all the same.
    reset: resets.get(name) ?? (() => storeStorage.remove(`mavu.store.${name}`)),
  }));
  const known: readonly string[] = PERSISTED_STORES;
  const others = [...resets].filter(([name]) => !known.includes(name));
  return [...persisted, ...others.map(([name, reset]) => ({ name, reset }))];
}
