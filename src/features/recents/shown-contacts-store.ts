/*
 * Counts how often contacts were suggested, so that pickSelection can favour those shown less.
 */
import { createKeptStore } from "#/src/foundation/storage/kept-store";

interface ShownContactsState {
  /** How many times each contact has been suggested. */
  shownCounts: Record<string, number>;
  /** Raised to have new contacts suggested. */
  refreshVersion: number;
}

const initialState: ShownContactsState = { shownCounts: {}, refreshVersion: 0 };

export const useShownContactsStore = createKeptStore("shown-contacts", () => initialState, {
  // refreshVersion is left out of the stored part and starts again at 0.
  partialize: ({ shownCounts }) => ({ shownCounts }),
});

const set = useShownContactsStore.setState;

export const shownContactsActions = {
  markShownMany(ids: readonly string[]): void {
    if (ids.length === 0) return;
    // An id listed twice in one call is counted once, since both entries start from the old count.
    set(({ shownCounts }) => ({
      shownCounts: {
        ...shownCounts,
        ...Object.fromEntries(ids.map((id) => [id, (shownCounts[id] ?? 0) + 1])),
      },
    }));
  },
  // Removes the entry, so the contact counts as never shown.
  resetContact: (id: string) =>
    set(({ shownCounts: { [id]: _called, ...shownCounts } }) => ({ shownCounts })),
  requestRefresh: () =>
    set(({ refreshVersion }) => ({ shownCounts: {}, refreshVersion: refreshVersion + 1 })),
};
