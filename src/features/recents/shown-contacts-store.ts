import { create } from "zustand";
import { persist } from "zustand/middleware";
import { withDevtools } from "#/src/foundation/debug";
import { resetStoreAtSignOut } from "#/src/foundation/storage/sign-out-resets";
import { createLazyJSONStorage, mergeStored } from "#/src/foundation/storage/store-storage";

interface ShownContactsState {
  /** How many times each contact has been offered. */
  shownCounts: Record<string, number>;
  /** Each rise asks for a new offer. */
  refreshVersion: number;
}

const initialState: ShownContactsState = { shownCounts: {}, refreshVersion: 0 };

export const useShownContactsStore = create<ShownContactsState>()(
  persist(
    withDevtools(() => initialState, { name: "ShownContactsStore" }),
    {
      name: "mavu.store.shown-contacts",
      storage: createLazyJSONStorage<Pick<ShownContactsState, "shownCounts">>(),
      merge: mergeStored,
      partialize: ({ shownCounts }) => ({ shownCounts }),
    },
  ),
);

const set = useShownContactsStore.setState;

export const shownContactsActions = {
  markShownMany(ids: readonly string[]): void {
    if (ids.length === 0) return;
    set(({ shownCounts }) => ({
      shownCounts: {
        ...shownCounts,
        ...Object.fromEntries(ids.map((id) => [id, (shownCounts[id] ?? 0) + 1])),
      },
    }));
  },
  resetContact: (id: string) =>
    set(({ shownCounts: { [id]: _called, ...shownCounts } }) => ({ shownCounts })),
  requestRefresh: () =>
    set(({ refreshVersion }) => ({ shownCounts: {}, refreshVersion: refreshVersion + 1 })),
};

resetStoreAtSignOut("shown-contacts", useShownContactsStore);
