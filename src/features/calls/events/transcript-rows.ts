import type { CallsRepo } from "#/src/db/repos/calls";
import type { CallMessageRow, CallRow } from "#/src/db/schema";
import { getCallParticipantTitle } from "../engine/participant-names";
import { type CallEntry, MessageKind } from "../engine/types";

interface EndedCall {
  callId: string;
  entry: CallEntry;
  /** Whose call it was. */
  userId: string;
  /** When it ended. */
  nowMs?: number;
}

const toSeconds = (ms: number): number => Math.floor(ms / 1000);

function buildCallRow({ callId, entry, userId, nowMs = Date.now() }: EndedCall): CallRow {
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

/** What was said, typed and dialled; the app's own notes are not part of a saved transcript. */
const buildMessageRows = ({ callId, entry, userId }: EndedCall): CallMessageRow[] =>
  [...entry.messages.values()]
    .filter(({ kind }) => kind !== MessageKind.System)
    .map(({ kind, segmentId, text, sender, createdAt }) => ({
      uid: segmentId,
      callUid: callId,
      dtmf: kind === MessageKind.Dtmf ? 1 : 0,
      text,
      userId: sender || userId,
      createdAt: toSeconds(createdAt),
    }));

export async function persistCallTranscript({
  callsRepo,
  ...call
}: EndedCall & { callsRepo: Pick<CallsRepo, "saveTranscript"> }): Promise<void> {
  if (call.callId && call.userId) await callsRepo.saveTranscript(buildCallRow(call), buildMessageRows(call));
}
