import { phoneNumbersMatch } from "#/src/foundation/phone-numbers/phone-number";
import { CallDirection, type NativeCall } from "#/src/platform/rtc/contract";
import { getCallerNumber } from "../engine/build-call-entry";
import { isPendingOutgoingCallId } from "../engine/call-ids";
import { callActions, useCallStore } from "../engine/store";
import type { CallEntry } from "../engine/types";

/** By the id that the line gave at the start; a call started outside the app is known by its number alone. */
function isSameCall({ callResult, otherSideNumber }: CallEntry, callId: string, number: string): boolean {
  return callResult.callId ? callResult.callId === callId : phoneNumbersMatch(otherSideNumber, number);
}

/** Gives the placeholder on the screen its id if the call's end is the line's first event. Answers whether it did. */
export function claimEndedCall(callId: string): boolean {
  const { activeCallId, calls } = useCallStore.getState();
  if (!isPendingOutgoingCallId(activeCallId) || calls.get(activeCallId)?.callResult.callId !== callId)
    return false;
  callActions.replaceCallId(activeCallId, callId);
  return true;
}

/** Moves the outgoing call on screen from its placeholder to the id under which the line reports it. */
export function claimPendingOutgoingCall(callId: string, nativeCall: NativeCall): boolean {
  const { activeCallId, calls } = useCallStore.getState();
  if (!isPendingOutgoingCallId(activeCallId) || nativeCall.direction !== CallDirection.Outgoing) return false;
  const pending = calls.get(activeCallId);
  if (!pending) return false;
  const otherSideNumber = getCallerNumber(nativeCall) || pending.otherSideNumber;
  if (!isSameCall(pending, callId, otherSideNumber)) return false;
  callActions.replaceCallId(activeCallId, callId, {
    state: nativeCall.state,
    direction: nativeCall.direction,
    displayName: nativeCall.displayName,
    otherSideNumber,
    callResult: { ...pending.callResult, callId },
  });
  return true;
}
