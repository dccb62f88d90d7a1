import { ServiceType } from "#/src/api/enums";
import { CallKind } from "../../engine/types";
import { shouldShowCallEndedFailedNotice } from "../failed-call";
import type { CallEndedAccessoryContext } from "./types";

type Rule = (context: CallEndedAccessoryContext) => boolean;

const DAY_MS = 24 * 60 * 60 * 1000;
const FEEDBACK_PAUSE_MS = DAY_MS;
const REFERRAL_PAUSE_MS = 14 * DAY_MS;
const REFERRAL_PAUSE_AFTER_SHARE_MS = 60 * DAY_MS;
/** A shorter call tells the user little about the service. */
const LONGER_CALL_SECONDS = 120;
const PROMOTED_CALL_COUNTS: readonly (number | null)[] = [3, 13];

const isDemoCall: Rule = ({ activeEntry }) => activeEntry.callKind === CallKind.Demo;
const hasRecord: Rule = ({ activeEntry }) => activeEntry.callResult.callId !== "";
const isLongerCall: Rule = (context) =>
  !isDemoCall(context) && context.activeEntry.elapsed >= LONGER_CALL_SECONDS;

const hasPassed = (time: number | null, pause: number, now: number): boolean =>
  time === null || time + pause <= now;

export const isServiceTypeSwitchReady: Rule = (context) =>
  isDemoCall(context) || !hasRecord(context) || context.serviceTypeSwitch.isReady;

export function isServiceTypeSwitchEligible(context: CallEndedAccessoryContext): boolean {
  const { suggestedServiceType, currentServiceType } = context.serviceTypeSwitch;
  return (
    !isDemoCall(context) &&
    hasRecord(context) &&
    !!suggestedServiceType &&
    suggestedServiceType !== ServiceType.NOT_CHARGEABLE &&
    !!currentServiceType &&
    suggestedServiceType !== currentServiceType
  );
}

export const isContactsPromotionReady: Rule = ({ contactsPromotion }) => contactsPromotion.isReady;

export function isContactsPromotionEligible(context: CallEndedAccessoryContext): boolean {
  const {
    hasContactContext,
    hasContactsPermission,
    isFavorite,
    isServiceDirectoryContact,
    totalCallsToContact,
  } = context.contactsPromotion;
  return (
    !isDemoCall(context) &&
    hasContactContext &&
    hasContactsPermission &&
    !isFavorite &&
    !isServiceDirectoryContact &&
    PROMOTED_CALL_COUNTS.includes(totalCallsToContact)
  );
}

export const isPostCallFeedbackEligible: Rule = (context) =>
  context.postCallFeedback.isEnabled &&
  isLongerCall(context) &&
  hasPassed(context.flags.postCallFeedbackModalLastShownAt, FEEDBACK_PAUSE_MS, context.now());

export function markPostCallFeedbackSelected({ actions, now }: CallEndedAccessoryContext): void {
  actions.setPostCallFeedbackModalLastShownAt(now());
}

export const isReferralPromotionEligible: Rule = (context) =>
  isLongerCall(context) &&
  hasPassed(context.flags.referralPromotionLastShownAt, REFERRAL_PAUSE_MS, context.now()) &&
  hasPassed(context.flags.referralPromotionLastSharedAt, REFERRAL_PAUSE_AFTER_SHARE_MS, context.now());

export function markReferralPromotionSelected({ actions, now }: CallEndedAccessoryContext): void {
  actions.setReferralPromotionLastShownAt(now());
}

export const isFailedNoticeEligible: Rule = ({ activeEntry }) => shouldShowCallEndedFailedNotice(activeEntry);
