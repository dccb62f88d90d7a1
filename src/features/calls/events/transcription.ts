import { CallState } from "#/src/platform/rtc/contract";
import { applyCallConnectedSideEffects } from "../engine/connected-call";
import { getEntry } from "../engine/selectors";
import { callActions } from "../engine/store";
import { MessageKind } from "../engine/types";
import { toSpokenMessage } from "./spoken-messages";

const BEFORE_CONNECTION: readonly CallState[] = [
  CallState.Initiating,
  CallState.Ringing,
  CallState.Connecting,
];

/** Runs for every word spoken. */
export function handleTranscriptionReceivedEvent(
  callId: string,
  text: string,
  sender: string,
  segmentId: string,
  isFinal: boolean,
  trackId: string,
): void {
  const entry = getEntry(callId);
  if (!entry) return;
  const createdAt = entry.messages.get(segmentId)?.createdAt ?? Date.now();
  const message = toSpokenMessage(entry, { segmentId, text, sender, isFinal, trackId }, createdAt);
  if (message.kind === MessageKind.Nst) {
    callActions.addMessage(callId, message);
    return;
  }
  // A caption shows that the other side has answered, even if the line hasn't reported it yet.
  if (text.trim() && BEFORE_CONNECTION.includes(entry.state)) {
    callActions.updateCall(callId, { state: CallState.Connected });
    applyCallConnectedSideEffects(callId);
  }
  callActions.addMessage(callId, { ...message, uncertainSince: entry.uncertainCaptionsSince });
}
