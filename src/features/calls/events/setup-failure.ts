import type { CallError } from "#/src/platform/rtc/contract";
import { isAbandonedStartInFlight } from "../engine/abandoned-calls";
import { isPendingOutgoingCallId } from "../engine/call-ids";
import { CALL_START_FAILURE_SCREEN_ERRORS, ERROR_TO_UI_HANDLER_MAP } from "../engine/error-reactions";
import { removeCallFromStore } from "../engine/remove-call";
import { getEntry } from "../engine/selectors";
import { dismissWithErrorFeedback, hintAtRefusal, showFailedCall } from "../engine/start-failure";
import { callActions, useCallStore } from "../engine/store";
import type { PendingOutgoingCallContext } from "../engine/types";

/** Gives up the outgoing call that is being set up, and tells which one it was. */
function abandonAttempt(): PendingOutgoingCallContext | undefined {
  const { activeCallId } = useCallStore.getState();
  if (!isPendingOutgoingCallId(activeCallId)) return undefined;
  const attempt = getEntry(activeCallId);
  if (attempt) hintAtRefusal(attempt.callKind, attempt.originScreen);
  // Whoever still waits for this attempt finds it overtaken and keeps quiet.
  callActions.advanceCallAttemptId();
  callActions.clearPendingOutgoingCallContext();
  removeCallFromStore(activeCallId);
  return attempt;
}

export function handleCallSetupFailedEvent(code: CallError): void {
  // Nobody waits for that one any more, and it may be the one that failed. The newest hears it from the line's answer.
  if (isAbandonedStartInFlight()) return;
  const attempt = abandonAttempt();
  if (attempt && CALL_START_FAILURE_SCREEN_ERRORS.has(code)) {
    showFailedCall(attempt, { type: "code", code });
    return;
  }
  callActions.clearCallErrorRetryContext();
  const react = ERROR_TO_UI_HANDLER_MAP[code];
  if (react) react();
  else dismissWithErrorFeedback(false);
}
