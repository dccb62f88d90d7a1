import type { CallMessageRow, CallRow } from "#/src/db/schema";
import { getCallParticipantTitle } from "../engine/participant-names";
import {
  type CallEntry,
  MessageKind,
  type TranscriptMessage,
  type TranscriptMessages,
} from "../engine/types";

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

interface PlacedMessage {
  message: TranscriptMessage;
  place: number;
}

/** What was said, typed and dialled; the app's own notes are not part of a saved transcript. */
const isSaved = ({ kind }: TranscriptMessage): boolean => kind !== MessageKind.System;

/** The lines of a transcript that have changed since it was last saved. */
export const findChangedLines = (messages: TranscriptMessages, saved: TranscriptMessages): PlacedMessage[] =>
  messages
    .differencesFrom(saved)
    .flatMap(({ value, place }) => (isSaved(value) ? [{ message: value, place }] : []));

/** The ids of those that have gone since. */
export const findDroppedLines = (messages: TranscriptMessages, saved: TranscriptMessages): string[] =>
  saved
    .differencesFrom(messages)
    .flatMap(({ key, value }) => (isSaved(value) && !messages.has(key) ? [key] : []));

export const buildMessageRow = (
  { callId, entry, userId }: SavedCall,
  { message, place }: PlacedMessage,
): CallMessageRow => ({
  uid: (message.kind === MessageKind.Chat && message.savedId) || message.segmentId,
  callUid: callId,
  dtmf: message.kind === MessageKind.Dtmf ? 1 : 0,
  text: message.text,
  userId: message.sender || userId,
  createdAt: toSeconds(message.createdAt),
  // A call that outlives a restart of the app goes on below what was saved before.
  position: (entry.startTime ?? 0) + place,
});
