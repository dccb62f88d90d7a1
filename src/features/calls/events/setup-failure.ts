import type { CallError } from "#/src/platform/rtc/contract";
import { isAbandonedStartInFlight } from "../engine/abandoned-calls";
import { isPendingOutgoingCallId } from "../engine/call-ids";
import { FailedToStartCallError } from "../engine/errors";
import { removeCallFromStore } from "../engine/remove-call";
import { getEntry } from "../engine/selectors";
import { reportStartFailure } from "../engine/start-failure";
import { callActions, useCallStore } from "../engine/store";
import type { CallEntry } from "../engine/types";

/** Gives up the outgoing call that is being set up, and tells which one it was. */
function abandonAttempt(): CallEntry | undefined {
  const { activeCallId } = useCallStore.getState();
  if (!isPendingOutgoingCallId(activeCallId)) return undefined;
  const attempt = getEntry(activeCallId);
  // `startCall` still waits for this attempt. It will find a newer one and show nothing.
  callActions.advanceCallAttemptId();
  callActions.clearPendingOutgoingCallContext();
  removeCallFromStore(activeCallId);
  return attempt;
}

export function handleCallSetupFailedEvent(code: CallError): void {
  // The failure may be that of an attempt which the user has given up; `startCall` hears of the newest by itself.
  if (!isAbandonedStartInFlight()) reportStartFailure(new FailedToStartCallError(code), abandonAttempt());
}
