import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import {
  CallDirection,
  CallEndReason,
  CallError,
  CallState,
  type NativeCall,
} from "#/src/platform/rtc/contract";
import { getCallerNumber, seedCallEntry } from "../engine/build-call-entry";
import { applyCallConnectedSideEffects } from "../engine/connected-call";
import { endCall } from "../engine/end-call";
import { removeCallFromStore } from "../engine/remove-call";
import { getEntry, isActiveCall, selectActiveCall, selectIsCallActive } from "../engine/selectors";
import { callActions, useCallStore } from "../engine/store";
import { type CallEntry, CallKind } from "../engine/types";
import { refuseForHelp } from "../incoming/refused-callers";
import { admitCall, showCall } from "./active-call";
import { holdActiveCall } from "./held-calls";

const logger = getLogger("call-multi");

const getIncomingIdentity = (callId: string, nativeCall: NativeCall) => ({
  otherSideNumber: getCallerNumber(nativeCall) ?? "",
  callKind: CallKind.Relay,
  direction: CallDirection.Incoming,
  displayName: nativeCall.displayName,
  attemptId: useCallStore.getState().callAttemptId,
  callResult: { callId, error: CallError.None, endReason: CallEndReason.None },
});

function admitIncomingCall(callId: string, nativeCall: NativeCall, fields: Partial<CallEntry> = {}): void {
  const identity = { ...getIncomingIdentity(callId, nativeCall), ...fields };
  if (getEntry(callId)) callActions.updateCall(callId, identity);
  else admitCall(callId, seedCallEntry(identity));
}

/** Whether the user is talking to somebody else. */
export function isSecondCall(callId: string): boolean {
  const state = useCallStore.getState();
  const { activeCallId } = state;
  if (activeCallId === null || activeCallId === callId || !selectIsCallActive(state)) return false;
  return MavuRtc.getCall(activeCallId) !== null;
}

/**
 * Makes room for a call that the user has answered. An outgoing call that still rings is hung up, since it would ring
 * on unseen.
 */
export function makeRoomFor(callId: string): void {
  callActions.advanceCallAttemptId();
  const { activeCallId } = useCallStore.getState();
  const previous = selectActiveCall(useCallStore.getState());
  if (!activeCallId || !previous || activeCallId === callId) return;
  const { direction, state } = previous;
  logger.info("Previous active call not engaged — treating as first call", { callId: activeCallId, state });
  if (direction === CallDirection.Outgoing && state !== CallState.Ended) void endCall(activeCallId);
  removeCallFromStore(activeCallId);
}

export function handleIncomingCallAnsweredEvent(callId: string): void {
  const nativeCall = MavuRtc.getCall(callId);
  if (!nativeCall || getEntry(callId)?.hasShownCallScreen) {
    logger.debug("Call unknown or already shown — skipping", { callId });
    return;
  }
  if (refuseForHelp(callId)) return;
  if (isSecondCall(callId)) {
    logger.info("Second call answered while active engaged — setting pending", { callId });
    callActions.setPendingIncomingCallId(callId);
    return;
  }
  makeRoomFor(callId);
  admitIncomingCall(callId, nativeCall, { hasShownCallScreen: true });
  showCall(callId);
  logger.info("Incoming call answered", { callId, direction: nativeCall.direction });
}

export function handleIncomingCallRejectedEvent(callId: string): void {
  // A call that was answered just before ends like any other, since a call on hold may have to be resumed.
  if (isActiveCall(callId) && getEntry(callId)?.startTime === undefined) removeCallFromStore(callId);
}

/** Shows the second call, which the user has answered, and puts the first one on hold. */
function promoteSecondCall(callId: string): void {
  const nativeCall = MavuRtc.getCall(callId);
  if (!nativeCall && !getEntry(callId)) {
    logger.warn("Second call vanished before promotion — aborting", { callId });
    return;
  }
  logger.info("Promoting second call to active", { callId });
  holdActiveCall();
  const fields = { state: CallState.Connected, isOnHold: false, hasShownCallScreen: true };
  if (nativeCall) admitIncomingCall(callId, nativeCall, fields);
  else callActions.updateCall(callId, fields);
  showCall(callId);
  applyCallConnectedSideEffects(callId);
}

/** A call that comes while the user talks to somebody waits outside the store until it is answered. */
export function handleSecondCallState(callId: string, state: CallState): void {
  if (state === CallState.Ringing || state === CallState.Connecting) {
    callActions.setPendingIncomingCallId(callId);
  } else if (state === CallState.Connected) {
    promoteSecondCall(callId);
  }
}
