import type { ComponentType } from "react";
import { useCallEndedContext } from "../call-ended-context";
import { PostCallFeedbackAccessory } from "../feedback/post-call-feedback-accessory";
import { ContactsPromotionSnackbar } from "./contacts-promotion-snackbar";
import { FailedNoticeAccessory } from "./failed-notice-accessory";
import { ReferralPromotionAccessory } from "./referral-promotion-accessory";
import { ServiceTypeSwitchAccessory } from "./service-type-switch-accessory";
import { CallEndedAccessoryId } from "./types";

type Views = Partial<Record<CallEndedAccessoryId, ComponentType>>;

const EXCLUSIVE_VIEWS: Views = {
  [CallEndedAccessoryId.ServiceTypeSwitch]: ServiceTypeSwitchAccessory,
  [CallEndedAccessoryId.PostCallFeedback]: PostCallFeedbackAccessory,
  [CallEndedAccessoryId.ReferralPromotion]: ReferralPromotionAccessory,
};

const SNACKBARS: Views = { [CallEndedAccessoryId.ContactsPromotion]: ContactsPromotionSnackbar };

const INDEPENDENT_VIEWS: Views = { [CallEndedAccessoryId.FailedNotice]: FailedNoticeAccessory };

function ExclusiveAccessory({ views }: { views: Views }) {
  const { exclusiveId, isExclusiveReady } = useCallEndedContext().accessories;
  const View = isExclusiveReady && exclusiveId ? views[exclusiveId] : undefined;
  return View ? <View /> : null;
}

export const CallEndedAccessoryHost = () => <ExclusiveAccessory views={EXCLUSIVE_VIEWS} />;
export const CallEndedSnackbarAccessoryHost = () => <ExclusiveAccessory views={SNACKBARS} />;

export const CallEndedIndependentAccessoryHost = () =>
  useCallEndedContext().accessories.independentIds.map((id) => {
    const View = INDEPENDENT_VIEWS[id];
    return View ? <View key={id} /> : null;
  });
