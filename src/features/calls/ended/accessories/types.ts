import type { ServiceType } from "#/src/api/enums";
import type { CallEntry } from "../../engine/types";
import type { PostCallFeedbackHandlers } from "../feedback/types";
import type { CallEndedPromotionFlags, callEndedPromotionActions } from "../promotion-store";

/** What the screen after a call may offer or tell besides the transcript. */
export const CallEndedAccessoryId = {
  ServiceTypeSwitch: "serviceTypeSwitch",
  ContactsPromotion: "contactsPromotion",
  PostCallFeedback: "postCallFeedback",
  ReferralPromotion: "referralPromotion",
  FailedNotice: "failedNotice",
  FirstDemoCallSuggestion: "firstDemoCallSuggestion",
} as const;
export type CallEndedAccessoryId = (typeof CallEndedAccessoryId)[keyof typeof CallEndedAccessoryId];

/** The other party, as far as the address book, the favourites and the service directory know them. */
export interface ContactsPromotionContactState {
  displayName: string;
  hasContactContext: boolean;
  hasContactsPermission: boolean;
  favoriteContactId: string | null;
  isFavorite: boolean;
  isSavedContact: boolean;
  isServiceDirectoryContact: boolean;
}

export interface CallEndedContactsPromotionState
  extends Omit<ContactsPromotionContactState, "favoriteContactId"> {
  /** This call included; null if the count isn't needed. */
  totalCallsToContact: number | null;
  isReady: boolean;
  onAddContactPress: () => void;
  onAddFavoritePress: () => void;
}

export interface ServiceTypeSwitchState {
  /** What would suit the user better, as the backend judges from their calls. */
  suggestedServiceType: ServiceType | null;
  currentServiceType: ServiceType | null;
  isReady: boolean;
  /** The user has switched to the suggested type since the call ended. */
  isSuccess: boolean;
  onPress: () => void;
}

/** All that the accessories' rules and views read. */
export interface CallEndedAccessoryContext {
  activeEntry: CallEntry;
  now: () => number;
  flags: CallEndedPromotionFlags;
  actions: typeof callEndedPromotionActions;
  contactsPromotion: CallEndedContactsPromotionState;
  postCallFeedback: PostCallFeedbackHandlers;
  referralPromotion: { onSharePress: () => Promise<void> };
  serviceTypeSwitch: ServiceTypeSwitchState;
}

export interface CallEndedAccessoryDefinition {
  id: CallEndedAccessoryId;
  /** At most one exclusive accessory shows; of the independent ones, all that apply. */
  lane: "exclusive" | "independent";
  /** The lower number wins. */
  priority: number;
  isEligible: (context: CallEndedAccessoryContext) => boolean;
  /** Whether enough is known to decide; always so without it. */
  isReady?: (context: CallEndedAccessoryContext) => boolean;
  /** Runs once the screen has settled on this accessory. */
  onSelected?: (context: CallEndedAccessoryContext) => void;
}

export interface CallEndedAccessorySelection {
  exclusiveId: CallEndedAccessoryId | null;
  independentIds: CallEndedAccessoryId[];
  isExclusiveReady: boolean;
}
