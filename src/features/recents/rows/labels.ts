import { t } from "@lingui/core/macro";
import type { PhoneTag } from "#/src/api/enums";

export const RECENTS_PHONE_TAG_LABELS: Readonly<Record<PhoneTag, string>> = {
  EMERGENCY: t`Emergency`,
  ANONYMOUS: t`Anonymous`,
  BLOCKED: t`Blocked`,
  RESTRICTED: t`Restricted`,
  UNAVAILABLE: t`Unavailable`,
  UNKNOWN: t`Unknown`,
  EMPTY: t`No Caller ID`,
};

export const RECENTS_SUBTITLE_LABELS = {
  demoCall: t`New York, NY`,
  emergencyCall: t`Emergency Call`,
  spamLikely: t`Spam likely`,
  unknownCountry: t`Unknown country`,
};

/** Ids of feature flags. */
export const RECENTS_FLAGS = {
  callButtonLayout: "recents-call-button-layout",
} as const;
