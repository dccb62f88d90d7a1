import type { ShareStatus } from "#/src/foundation/sharing";
import {
  getTranscriptShareFileName,
  isShareableTranscriptMessage,
  shareTranscriptTextFile,
  type TranscriptShareRow,
} from "#/src/services/transcripts/share-text";
import { type CallEntry, MessageKind, type TranscriptMessage } from "../engine/types";

interface SharedCall {
  callId: string;
  callTitle: string;
  localUserId: string | undefined;
  localUserName: string | undefined;
  messages: Iterable<TranscriptMessage>;
  participants: CallEntry["participants"];
}

export function hasShareableCallEndedTranscript(messages: Iterable<TranscriptMessage>): boolean {
  for (const message of messages) if (isShareableTranscriptMessage(message)) return true;
  return false;
}

function buildCallEndedShareRows({
  callTitle,
  localUserId,
  localUserName,
  messages,
  participants,
}: Omit<SharedCall, "callId">): TranscriptShareRow[] {
  const ownTitle = localUserName?.trim() || "You";
  // In the transcript's own order, as it is saved: times are wrong after the phone's clock was set back.
  return [...messages].filter(isShareableTranscriptMessage).map((message) => {
    const { kind, sender, createdAt } = message;
    const isIncoming = kind === MessageKind.Segment && sender !== localUserId;
    return {
      date: new Date(createdAt),
      direction: isIncoming ? "incoming" : "outgoing",
      message: message.text,
      senderTitle: isIncoming ? participants.get(sender)?.displayName.trim() || callTitle : ownTitle,
    };
  });
}

/** Rejects when the file cannot be written. */
export const shareCallEndedTranscript = ({ callId, ...call }: SharedCall): Promise<ShareStatus | "empty"> =>
  shareTranscriptTextFile({
    context: "call-ended",
    fileName: getTranscriptShareFileName("Mavu-Call", call.callTitle || callId),
    rows: buildCallEndedShareRows(call),
    subject: "Call Transcript",
  });
