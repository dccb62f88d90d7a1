import { STORE_PREFIX, storeStorage } from "./store-storage";

/** Stores that belong to the phone or the installation. All others belong to the user and are reset at sign-out. */
const OUTLIVES_SIGN_OUT: readonly string[] = [
  "debug",
  "favorites.legacy-imported",
  "legacy-preferences-migration",
  "notifications",
  "onboarding-attribution",
  "support",
];

/** These are reset first, one after the other. */
const RESET_FIRST: readonly string[] = [
  // Before the preferences, which say whether the transcripts of calls that a sign-out ends are saved.
  "calls",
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
];

interface ResettableStore<State> {
  getInitialState(): State;
  setState(state: State, replace: true): void;
}

const resets = new Map<string, () => void>();
const disconnects = new Set<() => void>();

export const outlivesSignOut = (key: string): boolean => OUTLIVES_SIGN_OUT.includes(key);

/** For a store that holds something of the user: call it where the store is made. Kept stores do it by themselves. */
export function resetStoreAtSignOut<State>(name: string, store: ResettableStore<State>): void {
  resetAtSignOut(name, () => {
    // Removed first: a full phone can't save the new state, and would keep the old one.
    storeStorage.remove(STORE_PREFIX + name);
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

/** Removes what the user has in stores that no screen has loaded since the app was started. */
function removeUnloaded(): void {
  for (const stored of storeStorage.getAllKeys()) {
    const key = stored.slice(STORE_PREFIX.length);
    if (stored.startsWith(STORE_PREFIX) && !outlivesSignOut(key) && !resets.has(key))
      storeStorage.remove(stored);
  }
}

/** Stores are reset after the calls have ended. */
export function getSignOutResets(): { name: string; reset: () => void }[] {
  const first = RESET_FIRST.filter((name) => resets.has(name));
  const names = new Set([...first, ...resets.keys()]);
  return [
    ...[...names].map((name) => ({ name, reset: () => resets.get(name)?.() })),
    { name: "stores that aren't loaded", reset: removeUnloaded },
  ];
}
