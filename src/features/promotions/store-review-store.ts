import { createKeptStore } from "#/src/foundation/storage/kept-store";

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
export const useStoreReviewStore = createKeptStore<StoreReviewState, StoreReviewCounters>(
  "store-review",
  (set) => ({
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
  { partialize: ({ actions, ...counters }) => counters },
);
