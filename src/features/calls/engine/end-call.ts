import { t } from "@lingui/core/macro";
import { toast } from "#/src/design-system/toast";
import { getLogger } from "#/src/foundation/logger";
import { CallEndReason } from "#/src/platform/rtc/contract";
import { abandonCall } from "./abandoned-calls";
import { isPendingOutgoingCallId } from "./call-ids";
import { MavuRtcError } from "./errors";
import { endNativeCall, isLiveOnLine } from "./native-end";
import { removeCallFromStore } from "./remove-call";
import { selectFirstHeldCallId } from "./selectors";
import { callActions, useCallStore } from "./store";
import { generateCallEndedMessage } from "./system-messages";
import { type CallEntry, SystemMessageType } from "./types";

const logger = getLogger("call-handlers");

let finishLostCall: (callId: string) => void = removeCallFromStore;

/** For what is due when a call has ended: a call that the line has forgotten sends no event of its end. */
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

function takeBackHangup(callId: string): void {
  const entry = useCallStore.getState().calls.get(callId);
  if (!entry?.isEnding) return;
  callActions.updateCall(callId, {
    callResult: { ...entry.callResult, endReason: CallEndReason.None },
    isEnding: false,
    messages: entry.messages.delete(SystemMessageType.CallEnded),
  });
}

function logFailure(callId: string, error: unknown): void {
  if (!callId || !(error instanceof MavuRtcError)) return;
  const { error: code, endReason } = error.result;
  logger.error(`[endCall] failed: ${error.message}`, { callId, error, code, endReason });
}

const showHangupFailure = (): void => void toast.error(t`Couldn't end the call. Please try again.`);

async function endCallInSetUp(placeholderId: string, entry: CallEntry | undefined): Promise<void> {
  const callId = entry?.callResult.callId ?? "";
  callActions.advanceCallAttemptId();
  callActions.clearCallErrorRetryContext();
  removeCallFromStore(placeholderId);
  try {
    await (callId ? abandonCall(callId) : endNativeCall(""));
    logger.info("[endCall]", { callId: callId || "(pending)" });
  } catch (error) {
    logFailure(callId, error);
    if (!entry || !callId || !isLiveOnLine(callId)) return;
    // It still rings at the other end: the user must be able to try again.
    const { calls, activeCallId } = useCallStore.getState();
    if (!calls.has(callId)) callActions.addCall(callId, entry);
    if (activeCallId === null) callActions.setActiveCallId(callId);
    showHangupFailure();
  }
}

/** Hangs up the given call, else the one on the screen. Never rejects. */
export async function endCall(callId?: string): Promise<void> {
  const { activeCallId, calls } = useCallStore.getState();
  const target = callId ?? activeCallId ?? "";
  if (isPendingOutgoingCallId(target)) return endCallInSetUp(target, calls.get(target));

  if (callId === undefined && target) {
    callActions.clearCallErrorRetryContext();
    markCallEndedForUserHangup(target);
  }
  try {
    await endNativeCall(target);
    logger.info("[endCall]", { callId: target || "(pending)" });
  } catch (error) {
    logFailure(target, error);
    if (!target) return;
    if (isLiveOnLine(target)) {
      takeBackHangup(target);
      showHangupFailure();
    } else {
      finishLostCall(target);
    }
  }
}
