import type { PostCallFeedbackStep } from "./types";

export const STARS = [1, 2, 3, 4, 5] as const;

/** The chosen star is seen before the next step comes. */
export const STAR_TRANSITION_DELAY_MS = 100;
export const THANK_YOU_AUTO_CLOSE_MS = 1400;

/** The largest size in px that the phone's font scale gives each text. */
export const POST_CALL_FEEDBACK_FONT_CAPS = { title: 26, option: 20, submit: 24, textInput: 24 } as const;

const POST_CALL_FEEDBACK_ACCESSIBILITY_FONT_SCALE = 1.5;

/** The height of the sheet's content. */
interface Detent {
  height: number;
}
type Detents = Record<PostCallFeedbackStep, Detent>;

const ANDROID_POST_CALL_FEEDBACK_DEFAULT_DETENTS: Detents = {
  vote: { height: 238 },
  "suggested-feedback": { height: 390 },
  "user-feedback": { height: 390 },
  "thank-you": { height: 238 },
};

const ANDROID_POST_CALL_FEEDBACK_DETENTS: Detents = {
  vote: { height: 208 },
  "suggested-feedback": { height: 520 },
  "user-feedback": { height: 520 },
  "thank-you": { height: 301 },
};

export const getPostCallFeedbackDetents = ({ fontScale }: { fontScale: number }): Detents =>
  fontScale >= POST_CALL_FEEDBACK_ACCESSIBILITY_FONT_SCALE
    ? ANDROID_POST_CALL_FEEDBACK_DETENTS
    : ANDROID_POST_CALL_FEEDBACK_DEFAULT_DETENTS;
