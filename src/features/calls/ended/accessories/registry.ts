import {
  isContactsPromotionEligible,
  isContactsPromotionReady,
  isFailedNoticeEligible,
  isPostCallFeedbackEligible,
  isReferralPromotionEligible,
  isServiceTypeSwitchEligible,
  isServiceTypeSwitchReady,
  markPostCallFeedbackSelected,
  markReferralPromotionSelected,
} from "./rules";
import {
  type CallEndedAccessoryContext,
  type CallEndedAccessoryDefinition,
  CallEndedAccessoryId,
  type CallEndedAccessorySelection,
} from "./types";

const never = () => false;

export const callEndedAccessoryRegistry: readonly CallEndedAccessoryDefinition[] = [
  {
    id: CallEndedAccessoryId.ServiceTypeSwitch,
    lane: "exclusive",
    priority: 1,
    isReady: isServiceTypeSwitchReady,
    isEligible: isServiceTypeSwitchEligible,
  },
  {
    id: CallEndedAccessoryId.ContactsPromotion,
    lane: "exclusive",
    priority: 2,
    isReady: isContactsPromotionReady,
    isEligible: isContactsPromotionEligible,
  },
  {
    id: CallEndedAccessoryId.PostCallFeedback,
    lane: "exclusive",
    priority: 3,
    isEligible: isPostCallFeedbackEligible,
    onSelected: markPostCallFeedbackSelected,
  },
  {
    id: CallEndedAccessoryId.ReferralPromotion,
    lane: "exclusive",
    priority: 4,
    isEligible: isReferralPromotionEligible,
    onSelected: markReferralPromotionSelected,
  },
  {
    id: CallEndedAccessoryId.FailedNotice,
    lane: "independent",
    priority: 1,
    isEligible: isFailedNoticeEligible,
  },
  {
    id: CallEndedAccessoryId.FirstDemoCallSuggestion,
    lane: "independent",
    priority: 2,
    isReady: never,
    isEligible: never,
  },
];

/** One exclusive accessory that still waits for its data holds all of them back, so that none replaces another. */
export function selectCallEndedAccessories(
  registry: readonly CallEndedAccessoryDefinition[],
  context: CallEndedAccessoryContext,
): CallEndedAccessorySelection {
  const ready = registry.filter(({ isReady }) => isReady?.(context) ?? true);
  const isExclusiveReady = registry.every((entry) => entry.lane !== "exclusive" || ready.includes(entry));
  const eligible = (lane: CallEndedAccessoryDefinition["lane"]) =>
    ready
      .filter((entry) => entry.lane === lane && entry.isEligible(context))
      .sort((a, b) => a.priority - b.priority)
      .map(({ id }) => id);
  return {
    exclusiveId: (isExclusiveReady && eligible("exclusive")[0]) || null,
    independentIds: eligible("independent"),
    isExclusiveReady,
  };
}
