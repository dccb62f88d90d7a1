/*
 * Holds the texts and the flag id that the recents rows share. The msg macro makes descriptors,
 * which are translated later, where a locale is at hand.
 */
import type { MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import type { PhoneTag } from "#/src/api/enums";

/**
 * The Record type makes the compiler demand a label for a newly added PhoneTag.
 */
export const RECENTS_PHONE_TAG_LABELS: Readonly<Record<PhoneTag, MessageDescriptor>> = {
  EMERGENCY: msg`Emergency`,
  ANONYMOUS: msg`Anonymous`,
  BLOCKED: msg`Blocked`,
  RESTRICTED: msg`Restricted`,
  UNAVAILABLE: msg`Unavailable`,
  UNKNOWN: msg`Unknown`,
  EMPTY: msg`No Caller ID`,
};

export const RECENTS_SUBTITLE_LABELS = {
  demoCall: msg`New York, NY`,
  emergencyCall: msg`Emergency Call`,
  spamLikely: msg`Spam likely`,
  unknownCountry: msg`Unknown country`,
};

/** Ids of feature flags. */
export const RECENTS_FLAGS = {
  callButtonLayout: "recents-call-button-layout",
} as const;
