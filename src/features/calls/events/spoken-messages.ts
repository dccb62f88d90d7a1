import type { TranscriptSegment } from "#/src/platform/rtc/contract";
import { getCachedUser } from "../engine/cached-user";
import { isParticipantOnCall } from "../engine/participant-names";
import { getTranscriptionSenderId } from "../engine/sender-id";
import { type CallEntry, MessageKind, type NstMessage, type SegmentMessage } from "../engine/types";

type Segment = Omit<TranscriptSegment, "startTime">;

const hasSeveralParties = ({ participants }: CallEntry): boolean =>
  [...participants.values()].filter(isParticipantOnCall).length > 1;

/** A line's first version decides for the later ones whether it names its speaker. */
function showsSpeakerTitle(entry: CallEntry, segmentId: string): boolean {
  const known = entry.messages.get(segmentId);
  const decided = known?.kind === MessageKind.Segment ? known.showSpeakerTitle : undefined;
  return decided ?? hasSeveralParties(entry);
}

/** What was said, as a line of the transcript: the user's own speech apart from everybody else's. */
export function toSpokenMessage(
  entry: CallEntry,
  { segmentId, text, sender: identity, isFinal, trackId }: Segment,
  createdAt: number,
): SegmentMessage | NstMessage {
  const sender = getTranscriptionSenderId(identity);
  const line = { segmentId, text, sender, isFinal, createdAt };
  if (sender === (entry.userId ?? getCachedUser()?.id)) return { kind: MessageKind.Nst, ...line };
  return {
    kind: MessageKind.Segment,
    ...line,
    trackId,
    showSpeakerTitle: showsSpeakerTitle(entry, segmentId),
  };
}
