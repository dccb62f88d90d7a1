import type { CallEntry } from "../../engine/types";
import { useCallEndedPostCallFeedback } from "../feedback/use-post-call-feedback-handlers";
import { callEndedPromotionActions, useCallEndedPromotionStore } from "../promotion-store";
import { shareReferral } from "./referral";
import type { CallEndedAccessoryContext } from "./types";
import { useCallEndedContactsPromotion } from "./use-contacts-promotion";
import { useServiceTypeSwitch } from "./use-service-type-switch";

export const useCallEndedAccessoryContext = (activeEntry: CallEntry): CallEndedAccessoryContext => ({
  activeEntry,
  now: Date.now,
  flags: useCallEndedPromotionStore((flags) => flags),
  actions: callEndedPromotionActions,
  contactsPromotion: useCallEndedContactsPromotion(activeEntry),
  postCallFeedback: useCallEndedPostCallFeedback(activeEntry),
  referralPromotion: { onSharePress: shareReferral },
  serviceTypeSwitch: useServiceTypeSwitch(activeEntry),
});
