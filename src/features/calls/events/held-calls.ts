import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import { CallState } from "#/src/platform/rtc/contract";
import { isLiveOnLine } from "../engine/native-end";
import { getEntry, isActiveCall, selectIsOnCall } from "../engine/selectors";
import { callActions, useCallStore } from "../engine/store";

const logger = getLogger("call-multi");

/** Called before another call becomes active. The line itself holds the former one, unless it connected only later. */
export function holdActiveCall(): void {
  const { activeCallId } = useCallStore.getState();
  if (!activeCallId) return;
  callActions.updateCall(activeCallId, { isOnHold: true });
  if (MavuRtc.isCallOnHold(activeCallId)) return;
  MavuRtc.holdCall(activeCallId).catch((error) =>
    logger.warn("Failed to hold the former call natively", { callId: activeCallId, error }),
  );
}

function handleCallResumed(callId: string): void {
  const isHeldCall = getEntry(callId)?.isOnHold === true;
  const nativeExists = MavuRtc.getCall(callId) !== null;
  if (!isHeldCall || !nativeExists) {
    logger.debug("Ignoring unhold for non-held or missing call", { callId, isHeldCall, nativeExists });
    return;
  }
  if (!isActiveCall(callId)) holdActiveCall();
  callActions.updateCall(callId, { isOnHold: false });
  callActions.setActiveCallId(callId);
  logger.info("Call resumed", { callId });
}

export function handleHoldEvent(callId: string, onHold: boolean): void {
  if (!onHold) handleCallResumed(callId);
  else if (isActiveCall(callId)) callActions.updateCall(callId, { isOnHold: true });
}

/** Returns to the call on hold after the other one has ended. */
export function autoResumeHeldCall(heldCallId: string): void {
  logger.info("Auto-resuming held call after active ended", { callId: heldCallId });
  callActions.updateCall(heldCallId, { isOnHold: false });
  callActions.setActiveCallId(heldCallId);
  MavuRtc.resumeCall(heldCallId).catch((error) => {
    logger.warn("Failed to resume held call natively", { callId: heldCallId, error });
    // Shows the call as held again, with a button to resume it.
    if (isLiveOnLine(heldCallId)) callActions.updateCall(heldCallId, { isOnHold: true });
  });
}

/**
 * Resumes the call on the screen after another caller has hung up while being answered. The line may have put the call
 * on hold without having reported it yet, so it is asked in any case.
 */
export function resumeActiveCall(): void {
  const { activeCallId } = useCallStore.getState();
  const isFree = MavuRtc.getCalls().every(
    ({ callId, state }) =>
      callId === activeCallId || state === CallState.Ended || MavuRtc.isCallOnHold(callId),
  );
  if (!activeCallId || !isFree || !selectIsOnCall(useCallStore.getState())) return;
  MavuRtc.resumeCall(activeCallId).catch((error) =>
    logger.warn("Failed to resume the active call", { callId: activeCallId, error }),
  );
}
