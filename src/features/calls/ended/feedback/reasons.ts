/*
 * Pairs the backend's ids of what can go wrong in a call with labels in the user's language, for
 * the step that asks for a reason.
 */
import { t } from "@lingui/core/macro";

/** The backend's ids of the reasons. */
export const POST_CALL_FEEDBACK_REASONS = {
  AudioIssues: "audio-issues",
  CallDisconnected: "call-disconnected",
  CannotConnectToHearingAids: "cannot-connect-to-hearing-aids",
  CaptionsNotAccurate: "captions-not-accurate",
  NoCaptions: "no-captions",
  Other: "other",
} as const;

/** Never sent: choosing it opens the field for the user's own words. */
export const OTHER_FEEDBACK = POST_CALL_FEEDBACK_REASONS.Other;

/**
 * A function, so the labels are translated on each call; a constant would keep the language active
 * when the module loaded. The array's order is the order on screen, with "Other" last.
 */
export const getPostCallFeedbackOptions = () => [
  { value: POST_CALL_FEEDBACK_REASONS.CaptionsNotAccurate, label: t`Captions are not accurate` },
  { value: POST_CALL_FEEDBACK_REASONS.NoCaptions, label: t`No captions` },
  { value: POST_CALL_FEEDBACK_REASONS.CallDisconnected, label: t`Call disconnected` },
  { value: POST_CALL_FEEDBACK_REASONS.AudioIssues, label: t`Audio issues` },
  {
    value: POST_CALL_FEEDBACK_REASONS.CannotConnectToHearingAids,
    label: t`Cannot connect to hearing aids`,
  },
  { value: OTHER_FEEDBACK, label: t`Other` },
];
