import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import { CallDirection, type CallEndReason, CallState } from "#/src/platform/rtc/contract";
import { isAbandonedCall } from "../engine/abandoned-calls";
import { ensureAudioDevicesPopulated } from "../engine/audio-routes";
import { seedEntryFromNativeCall } from "../engine/build-call-entry";
import { applyCallConnectedSideEffects } from "../engine/connected-call";
import { getEntry, isActiveCall, selectActiveCall, selectIsCallActive } from "../engine/selectors";
import { showFailedCall } from "../engine/start-failure";
import { callActions, useCallStore } from "../engine/store";
import { refuseForHelp } from "../incoming/refused-callers";
import { admitCall, showCall } from "./active-call";
import { EndedOutcome, handleEnded, handleEndedInBackground } from "./ended-call";
import { handleSecondCallState, isSecondCall, makeRoomFor } from "./incoming-calls";
import { claimEndedCall, claimPendingOutgoingCall } from "./pending-outgoing-call";
import { disablePip, maybeEnablePipForCall, setPipCallState } from "./pip-captions";

const logger = getLogger("call-listeners");

/** Whether a call that reports this state may take the place of the one on screen. */
function isScreenFree(callId: string, state: CallState): boolean {
  const store = useCallStore.getState();
  if (selectIsCallActive(store)) return false;
  if (state !== CallState.Ringing) return true;
  // A ringing call must hide neither the screen of an ended or failed call nor an outgoing call.
  const shown = selectActiveCall(store);
  const rings = MavuRtc.getCall(callId)?.direction === CallDirection.Incoming;
  if (!shown) return !(rings && store.callErrorScreenState);
  return shown.state !== CallState.Ended && !(rings && shown.direction === CallDirection.Outgoing);
}

/** Whether the user gave the call up before the line reported it. It is then never shown. */
function isHungUp(callId: string): boolean {
  const nativeCall = MavuRtc.getCall(callId);
  return nativeCall !== null && isAbandonedCall(nativeCall);
}

/** Shows a call that the line reports, unless another one needs the screen. Answers whether it is shown. */
function enterScreen(callId: string, state: CallState): boolean {
  if (!isScreenFree(callId, state)) return false;
  if (!getEntry(callId)) {
    const nativeCall = MavuRtc.getCall(callId);
    if (!nativeCall) return false;
    if (claimPendingOutgoingCall(callId, nativeCall)) return true;
    admitCall(callId, seedEntryFromNativeCall(callId, nativeCall));
  }
  const isAnswered = state !== CallState.Ringing && getEntry(callId)?.direction === CallDirection.Incoming;
  if (isAnswered) makeRoomFor(callId);
  showCall(callId);
  return true;
}

function handleConnecting(callId: string): void {
  ensureAudioDevicesPopulated();
  if (getEntry(callId)?.direction === CallDirection.Incoming) {
    callActions.updateCall(callId, { hasShownCallScreen: true });
  }
  maybeEnablePipForCall(callId);
}

function handleConnected(callId: string): void {
  applyCallConnectedSideEffects(callId);
  maybeEnablePipForCall(callId);
  setPipCallState(CallState.Connected);
}

function finish(callId: string, endReason: CallEndReason): void {
  const entry = getEntry(callId);
  const outcome = handleEnded(callId, endReason);
  disablePip();
  logger.debug(`[callStateChanged] ended outcome: ${outcome}`, { callId });
  if (!entry || outcome !== EndedOutcome.FailedOutgoing) {
    callActions.clearCallErrorRetryContext();
    return;
  }
  showFailedCall(entry, { type: "endReason", endReason });
}

/**
 * The line's report of a call's state. Nothing in here waits, so the events of a call take effect in the order in
 * which they come.
 */
export function handleCallStateEvent(callId: string, state: CallState, endReason: CallEndReason): void {
  const entry = getEntry(callId);
  if (entry?.state === CallState.Ended) return;
  if (state !== CallState.Ended && (entry ? entry.isEnding : isHungUp(callId))) return;
  if (state === CallState.Ended && !isActiveCall(callId) && !claimEndedCall(callId)) {
    handleEndedInBackground(callId, endReason);
    return;
  }
  if (refuseForHelp(callId)) return;
  if (!entry?.isOnHold && isSecondCall(callId)) {
    handleSecondCallState(callId, state);
    return;
  }
  if (!isActiveCall(callId) && !enterScreen(callId, state)) {
    logger.debug("[callStateChanged] ignoring stale", { callId, state });
    return;
  }
  callActions.updateCall(callId, { state });
  if (state === CallState.Connecting) handleConnecting(callId);
  else if (state === CallState.Connected) handleConnected(callId);
  else if (state === CallState.Ended) finish(callId, endReason);
}
