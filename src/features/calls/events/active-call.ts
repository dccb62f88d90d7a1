import { CallState } from "#/src/platform/rtc/contract";
import { nameOtherParty } from "../engine/build-call-entry";
import { callActions, useCallStore } from "../engine/store";
import type { CallEntry } from "../engine/types";

/** Stores a call at once, so that its next events find it. The other party's name is added later. */
export function admitCall(callId: string, entry: CallEntry): void {
  callActions.addCall(callId, entry);
  void nameOtherParty(entry);
}

/** Makes a call the active one, in place of one that is over. */
export function showCall(callId: string): void {
  const { activeCallId, pendingIncomingCallId, calls } = useCallStore.getState();
  callActions.setActiveCallId(callId);
  if (pendingIncomingCallId === callId) callActions.setPendingIncomingCallId(null);
  if (activeCallId && activeCallId !== callId && calls.get(activeCallId)?.state === CallState.Ended) {
    callActions.removeCall(activeCallId);
  }
}
