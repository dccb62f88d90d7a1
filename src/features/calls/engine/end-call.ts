import { getLogger } from "#/src/foundation/logger";
import { CallEndReason } from "#/src/platform/rtc/contract";
import { abandonCall } from "./abandoned-calls";
import { isPendingOutgoingCallId } from "./call-ids";
import { MavuRtcError } from "./errors";
import { endNativeCall } from "./native-end";
import { removeCallFromStore } from "./remove-call";
import { getEntry, isOver, selectFirstHeldCallId } from "./selectors";
import { callActions, useCallStore } from "./store";
import { generateCallEndedMessage } from "./system-messages";

const logger = getLogger("call-handlers");

let finishLostCall: (callId: string) => void = removeCallFromStore;

/** Sets what finishes a call that the line has forgotten: for such a call it sends no event of the end. */
export function handleLostCalls(finish: (callId: string) => void): void {
  finishLostCall = finish;
}

/** Shows the ended screen before the line confirms it, unless a call on hold takes over. */
function markCallEndedForUserHangup(callId: string): void {
  const state = useCallStore.getState();
  const entry = state.calls.get(callId);
  if (!entry || selectFirstHeldCallId(state) !== null) return;
  callActions.addMessage(callId, generateCallEndedMessage());
  callActions.updateCall(callId, {
    callResult: { ...entry.callResult, callId, endReason: CallEndReason.User },
    isEnding: true,
  });
}

function logFailure(callId: string, error: unknown): void {
  if (!callId || !(error instanceof MavuRtcError)) return;
  const { error: code, endReason } = error.result;
  logger.error(`[endCall] failed: ${error.message}`, { callId, error, code, endReason });
}

/** Answers whether the line will send an event of the call's end. */
async function endOnLine(callId: string): Promise<boolean> {
  try {
    await (callId ? abandonCall(callId) : endNativeCall(""));
    logger.info("[endCall]", { callId: callId || "(pending)" });
    return true;
  } catch (error) {
    logFailure(callId, error);
    return false;
  }
}

async function endCallInSetUp(placeholderId: string): Promise<void> {
  const callId = getEntry(placeholderId)?.callResult.callId ?? "";
  callActions.advanceCallAttemptId();
  callActions.clearCallErrorRetryContext();
  removeCallFromStore(placeholderId);
  // Also removes the ended call that this one was to replace, or its screen would come back.
  for (const [id, call] of useCallStore.getState().calls) if (isOver(call)) callActions.removeCall(id);
  await endOnLine(callId);
}

/** Hangs up the given call, or else the one on the screen, whose end is shown at once. Never rejects. */
export async function endCall(callId?: string): Promise<void> {
  const target = callId ?? useCallStore.getState().activeCallId ?? "";
  if (isPendingOutgoingCallId(target)) return endCallInSetUp(target);

  if (callId === undefined && target) {
    callActions.clearCallErrorRetryContext();
    markCallEndedForUserHangup(target);
  }
  if (!(await endOnLine(target)) && target) finishLostCall(target);
}
