import { create } from "zustand";
import { persist } from "zustand/middleware";
import { withDevtools } from "#/src/foundation/debug";
import { resetStoreAtSignOut } from "#/src/foundation/storage/sign-out-resets";
import { createLazyJSONStorage, mergeStored } from "#/src/foundation/storage/store-storage";

interface StoreReviewCounters {
  completedCallCount: number;
  positiveFeedbackCount: number;
  /** Epoch milliseconds; null until there was a prompt. */
  lastPromptedAt: number | null;
  promptCount: number;
}

interface StoreReviewState extends StoreReviewCounters {
  actions: {
    incrementCompletedCalls(): void;
    incrementPositiveFeedback(): void;
    recordPrompt(): void;
    reset(): void;
  };
}

const initialState: StoreReviewCounters = {
  completedCallCount: 0,
  positiveFeedbackCount: 0,
  lastPromptedAt: null,
  promptCount: 0,
};

/** What decides when to ask for a review in the store. */
export const useStoreReviewStore = create<StoreReviewState>()(
  persist(
    withDevtools(
      (set): StoreReviewState => ({
        ...initialState,
        actions: {
          incrementCompletedCalls: () =>
            set(({ completedCallCount }) => ({ completedCallCount: completedCallCount + 1 })),
          incrementPositiveFeedback: () =>
            set(({ positiveFeedbackCount }) => ({ positiveFeedbackCount: positiveFeedbackCount + 1 })),
          recordPrompt: () =>
            set(({ promptCount }) => ({ lastPromptedAt: Date.now(), promptCount: promptCount + 1 })),
          reset: () => set(initialState),
        },
      }),
      { name: "StoreReviewStore" },
    ),
    {
      name: "mavu.store.store-review",
      storage: createLazyJSONStorage<StoreReviewCounters>(),
      partialize: ({ actions, ...counters }) => counters,
      merge: mergeStored,
    },
  ),
);

resetStoreAtSignOut("store-review", useStoreReviewStore);
