import { CallState } from "#/src/platform/rtc/contract";
import { getEntry, isActiveCall } from "../engine/selectors";
import { callActions } from "../engine/store";
import { setPipCallState } from "./pip-captions";
import { backfillTranscriptHistory } from "./transcript-backfill";

export function handleCallReconnectingEvent(callId: string): void {
  callActions.updateCall(callId, { isReconnecting: true });
  if (isActiveCall(callId)) setPipCallState("reconnecting");
}

export function handleCallReconnectedEvent(callId: string): void {
  callActions.updateCall(callId, { isReconnecting: false });
  if (!isActiveCall(callId)) return;
  setPipCallState(CallState.Connected);
  const entry = getEntry(callId);
  if (entry) void backfillTranscriptHistory(callId, entry.lastSegmentId);
}

/** The line reports the end of the call by itself. */
export function handleCallReconnectFailedEvent(callId: string): void {
  callActions.updateCall(callId, { isReconnecting: false });
}
