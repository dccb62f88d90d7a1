import { CallEndReason } from "#/src/platform/rtc/contract";

export const TOGGLE_DEBOUNCE_MS = 150;
export const HOLD_DEBOUNCE_MS = 300;
export const ERROR_FEEDBACK_DELAY_MS = 500;
export const DTMF_MERGE_WINDOW_MS = 3000;
export const LANGUAGE_FAILURE_WINDOW_MS = 30_000;
export const LANGUAGE_FAILURE_THRESHOLD = 2;

/** An outgoing call that never connected and ended for one of these has failed. */
export const FAILURE_END_REASONS: ReadonlySet<CallEndReason> = new Set([
  CallEndReason.Network,
  CallEndReason.System,
  CallEndReason.Error,
  CallEndReason.Timeout,
]);
