import { create } from "zustand";
import { persist } from "zustand/middleware";
import { withDevtools } from "#/src/foundation/debug";
import { resetStoreAtSignOut } from "#/src/foundation/storage/sign-out-resets";
import { createLazyJSONStorage, mergeStored } from "#/src/foundation/storage/store-storage";

/** When the screen after a call last showed its promotions, in epoch milliseconds. */
export interface CallEndedPromotionFlags {
  hasMadeDemoCall: boolean;
  postCallFeedbackModalLastShownAt: number | null;
  referralPromotionLastShownAt: number | null;
  referralPromotionLastSharedAt: number | null;
}

const initialState: CallEndedPromotionFlags = {
  hasMadeDemoCall: false,
  postCallFeedbackModalLastShownAt: null,
  referralPromotionLastShownAt: null,
  referralPromotionLastSharedAt: null,
};

export const useCallEndedPromotionStore = create<CallEndedPromotionFlags>()(
  persist(
    withDevtools(() => initialState, { name: "CallEndedPromotionStore" }),
    {
      name: "mavu.store.call-ended-promotions",
      storage: createLazyJSONStorage<CallEndedPromotionFlags>(),
      merge: mergeStored,
    },
  ),
);

const set = useCallEndedPromotionStore.setState;

export const callEndedPromotionActions = {
  reset: () => set(initialState),
  setHasMadeDemoCall: (hasMadeDemoCall: boolean) => set({ hasMadeDemoCall }),
  setPostCallFeedbackModalLastShownAt: (postCallFeedbackModalLastShownAt: number | null) =>
    set({ postCallFeedbackModalLastShownAt }),
  setReferralPromotionLastShownAt: (referralPromotionLastShownAt: number | null) =>
    set({ referralPromotionLastShownAt }),
  setReferralPromotionLastSharedAt: (referralPromotionLastSharedAt: number | null) =>
    set({ referralPromotionLastSharedAt }),
};

resetStoreAtSignOut("call-ended-promotions", useCallEndedPromotionStore);
