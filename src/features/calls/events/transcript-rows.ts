import type { CallsRepo } from "#/src/db/repos/calls";
import type { CallMessageRow, CallRow } from "#/src/db/schema";
import { getCallParticipantTitle } from "../engine/participant-names";
import { type CallEntry, MessageKind, type TranscriptMessage } from "../engine/types";
import { getKeptText } from "../engine/unheard";

export interface SavedCall {
  callId: string;
  entry: CallEntry;
  /** Whose call it was. */
  userId: string;
  /** When it ended, or how far it has come. */
  nowMs?: number;
}

const toSeconds = (ms: number): number => Math.floor(ms / 1000);

export function buildCallRow({ callId, entry, userId, nowMs = Date.now() }: SavedCall): CallRow {
  const startMs = entry.startTime ?? nowMs;
  const endMs = entry.startTime && entry.elapsed > 0 ? startMs + entry.elapsed * 1000 : nowMs;
  return {
    uid: callId,
    callSid: callId,
    userUid: userId,
    withNumber: entry.otherSideNumber || null,
    startTime: toSeconds(startMs),
    endTime: toSeconds(Math.max(startMs, endMs)),
    title: getCallParticipantTitle(entry),
  };
}

export interface PlacedMessage {
  message: TranscriptMessage;
  place: number;
}

/** What was said, typed and dialled; the app's own notes are not part of a saved transcript. */
export const findSavedMessages = ({ messages }: CallEntry): PlacedMessage[] =>
  [...messages.values()]
    .map((message, place) => ({ message, place }))
    .filter(({ message }) => message.kind !== MessageKind.System);

export const buildMessageRow = (
  { callId, entry, userId }: SavedCall,
  { message, place }: PlacedMessage,
): CallMessageRow => ({
  uid: message.segmentId,
  callUid: callId,
  dtmf: message.kind === MessageKind.Dtmf ? 1 : 0,
  text: getKeptText(message),
  userId: message.sender || userId,
  createdAt: toSeconds(message.createdAt),
  // A call that outlives a restart of the app goes on below what was saved before.
  position: (entry.startTime ?? 0) + place,
});

export async function persistCallTranscript({
  callsRepo,
  ...call
}: SavedCall & { callsRepo: Pick<CallsRepo, "saveTranscript"> }): Promise<void> {
  if (!call.callId || !call.userId) return;
  const lines = findSavedMessages(call.entry).map((placed) => buildMessageRow(call, placed));
  await callsRepo.saveTranscript(buildCallRow(call), lines);
}
