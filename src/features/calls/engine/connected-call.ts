import { OrderedMap } from "#/packages/core/ordered-map";
import { ensureAudioDevicesPopulated } from "./audio-routes";
import { getEntry } from "./selectors";
import { callActions } from "./store";
import { generateCallConnectedMessage } from "./system-messages";
import { SystemMessageType, type TranscriptMessage } from "./types";

/** "Call connected" opens the transcript, whatever was heard before. */
function putConnectedMessageFirst(callId: string): void {
  const messages = getEntry(callId)?.messages;
  if (!messages) return;
  const key = SystemMessageType.CallConnected;
  const connected: TranscriptMessage = messages.get(key) ?? generateCallConnectedMessage();
  if (messages.at(0) === connected) return;
  callActions.updateCall(callId, {
    messages: OrderedMap.from<TranscriptMessage>([[key, connected], ...messages.delete(key)]),
  });
}

/** To be called whenever the call connects, also after an interruption. */
export function applyCallConnectedSideEffects(callId: string): void {
  callActions.markConnectedTime(callId);
  putConnectedMessageFirst(callId);
  ensureAudioDevicesPopulated();
}
