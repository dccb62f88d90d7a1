import { t } from "@lingui/core/macro";
import { refetchRecentCalls } from "#/src/api/queries/calls";
import { toast } from "#/src/design-system/toast";
import { CallDirection, CallEndReason, CallState } from "#/src/platform/rtc/contract";
import { FAILURE_END_REASONS } from "../engine/constants";
import { getCallParticipantTitle } from "../engine/participant-names";
import { removeCallFromStore } from "../engine/remove-call";
import { getEntry, selectFirstHeldCallId } from "../engine/selectors";
import { callActions, useCallStore } from "../engine/store";
import { generateCallEndedMessage, generateOtherCallEndedMessage } from "../engine/system-messages";
import type { CallEntry } from "../engine/types";
import { giveUpWaiting } from "../engine/unheard";
import { autoResumeHeldCall, resumeActiveCall } from "./held-calls";
import { persistEndedCall } from "./transcript-saving";

export const EndedOutcome = {
  /** The call was never shown. */
  Dismissed: "dismissed",
  FailedOutgoing: "failed-outgoing",
  ShowEndedScreen: "show-ended-screen",
  AutoResumedHeldCall: "auto-resumed-held-call",
} as const;
export type EndedOutcome = (typeof EndedOutcome)[keyof typeof EndedOutcome];

/** An entry is never changed in place, so what is handed over stays as it is now. */
function persistCurrent(callId: string): void {
  const entry = getEntry(callId);
  if (entry) persistEndedCall({ callId, entry });
}

/** Fetches the history, which now has the call. If that fails, it is fetched when it is next shown. */
const showInHistory = (): void => void refetchRecentCalls().catch(() => {});

/** Tells a user with two calls that one of them has ended, since the other call's screen doesn't show it. */
function tellOtherCall(ended: CallEntry, endReason: CallEndReason, otherCallId: string): void {
  if (endReason === CallEndReason.User) return;
  const name = getCallParticipantTitle(ended);
  // A toast, since the other call may be lost too: a note in its transcript might then never be seen.
  if (FAILURE_END_REASONS.has(endReason)) toast.error(t`The call with ${name} was lost`);
  else callActions.addMessage(otherCallId, generateOtherCallEndedMessage(name));
}

/** For a call that wasn't on the screen: one on hold, or one that rang while the user was on another call. */
export function handleEndedInBackground(callId: string, endReason: CallEndReason): void {
  const { activeCallId, pendingIncomingCallId } = useCallStore.getState();
  if (pendingIncomingCallId === callId) callActions.setPendingIncomingCallId(null);
  const entry = getEntry(callId);
  callActions.updateCall(callId, { state: CallState.Ended });
  if (entry?.startTime !== undefined) {
    persistCurrent(callId);
    if (activeCallId !== null) tellOtherCall(entry, endReason, activeCallId);
  } else resumeActiveCall();
  callActions.removeCall(callId);
  showInHistory();
}

/** Decides what the end of the active call leaves behind. */
export function handleEnded(callId: string, reported: CallEndReason): EndedOutcome {
  const entry = getEntry(callId);
  if (!entry) return EndedOutcome.Dismissed;
  // A call that the user has hung up didn't fail, whatever reason the line reports.
  const endReason = entry.isEnding ? CallEndReason.User : reported;
  callActions.updateCall(callId, {
    callResult: { ...entry.callResult, endReason },
    messages: reported === CallEndReason.User ? entry.messages : giveUpWaiting(entry.messages),
    isEnding: false,
    isOnHold: false,
  });

  const hasConnected = entry.startTime !== undefined;
  if (!hasConnected && entry.direction === CallDirection.Incoming && !entry.hasShownCallScreen) {
    removeCallFromStore(callId);
    showInHistory();
    return EndedOutcome.Dismissed;
  }
  if (!hasConnected && entry.direction === CallDirection.Outgoing && FAILURE_END_REASONS.has(endReason)) {
    removeCallFromStore(callId);
    showInHistory();
    return EndedOutcome.FailedOutgoing;
  }

  const heldCallId = selectFirstHeldCallId(useCallStore.getState());
  if (heldCallId === null) {
    callActions.addMessage(callId, generateCallEndedMessage());
    callActions.updateCall(callId, { hasShownCallScreen: false });
    persistCurrent(callId);
    return EndedOutcome.ShowEndedScreen;
  }
  persistCurrent(callId);
  autoResumeHeldCall(heldCallId);
  tellOtherCall(entry, endReason, heldCallId);
  callActions.removeCall(callId);
  return EndedOutcome.AutoResumedHeldCall;
}
