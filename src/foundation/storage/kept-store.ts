import { create, type StateCreator } from "zustand";
import { type PersistOptions, persist } from "zustand/middleware";
import { withDevtools } from "../debug/with-devtools";
import { outlivesSignOut, resetStoreAtSignOut } from "./sign-out-resets";
import { createLazyJSONStorage, mergeStored, STORE_PREFIX } from "./store-storage";

type KeptOptions<State, Kept> = Pick<
  PersistOptions<State, Kept>,
  "version" | "migrate" | "merge" | "partialize" | "storage"
>;

/** A store that is kept on the phone under its key, until its user signs out. */
export function createKeptStore<State extends object, Kept = State>(
  key: string,
  initializer: StateCreator<State>,
  options: KeptOptions<State, Kept> = {},
) {
  const store = create<State>()(
    persist(withDevtools(initializer, { name: key }), {
      name: STORE_PREFIX + key,
      storage: createLazyJSONStorage<Kept>(),
      merge: mergeStored,
      ...options,
    }),
  );
  if (!outlivesSignOut(key)) resetStoreAtSignOut(key, store);
  return store;
}
