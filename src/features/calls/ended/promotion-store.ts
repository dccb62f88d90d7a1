/*
 * Remembers what the user has already seen or done around the end of a call, in one store with a
 * setter for each field.
 */
import { createKeptStore } from "#/src/foundation/storage/kept-store";

/** When the screen after a call last showed its promotions, in epoch milliseconds. */
export interface CallEndedPromotionFlags {
  /**
   * The one field that is not a time.
   */
  hasMadeDemoCall: boolean;
  /**
   * Null means that it has not been shown yet, as for the times below.
   */
  postCallFeedbackModalLastShownAt: number | null;
  referralPromotionLastShownAt: number | null;
  /**
   * Set apart from the time shown, as the promotion can be shown without being shared.
   */
  referralPromotionLastSharedAt: number | null;
}

const initialState: CallEndedPromotionFlags = {
  hasMadeDemoCall: false,
  postCallFeedbackModalLastShownAt: null,
  referralPromotionLastShownAt: null,
  referralPromotionLastSharedAt: null,
};

export const useCallEndedPromotionStore = createKeptStore("call-ended-promotions", () => initialState);

const set = useCallEndedPromotionStore.setState;

export const callEndedPromotionActions = {
  // The initial state names every field, so none keeps its earlier value.
  reset: () => set(initialState),
  setHasMadeDemoCall: (hasMadeDemoCall: boolean) => set({ hasMadeDemoCall }),
  // Like the other setters, passes its own field alone. Null puts it back to its initial value.
  setPostCallFeedbackModalLastShownAt: (postCallFeedbackModalLastShownAt: number | null) =>
    set({ postCallFeedbackModalLastShownAt }),
  setReferralPromotionLastShownAt: (referralPromotionLastShownAt: number | null) =>
    set({ referralPromotionLastShownAt }),
  setReferralPromotionLastSharedAt: (referralPromotionLastSharedAt: number | null) =>
    set({ referralPromotionLastSharedAt }),
};
