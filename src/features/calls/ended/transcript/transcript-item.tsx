import { formatPreferredTime } from "#/src/foundation/times/time-labels";
import { type CallEntry, MessageKind, type TranscriptMessage } from "../..";
import { type BubbleText, TranscriptChatMessage, TranscriptDtmfMessage } from "./transcript-messages";

/** What all rows of a transcript share. */
export interface TranscriptItemOptions extends BubbleText {
  localUserId: string | undefined;
  participants: CallEntry["participants"];
  showSpeakerTitles: boolean;
}

export function TranscriptItem({
  item: { kind, sender, text, createdAt },
  localUserId,
  participants,
  showSpeakerTitles,
  ...bubbleText
}: TranscriptItemOptions & { item: TranscriptMessage }) {
  const shared = { ...bubbleText, timestamp: formatPreferredTime(createdAt) };
  if (kind === MessageKind.Dtmf) return <TranscriptDtmfMessage {...shared}>{text}</TranscriptDtmfMessage>;
  if (kind !== MessageKind.Segment || sender === localUserId) {
    return (
      <TranscriptChatMessage side="outgoing" {...shared}>
        {text}
      </TranscriptChatMessage>
    );
  }
  const speaker = showSpeakerTitles ? participants.get(sender) : undefined;
  return (
    <TranscriptChatMessage
      side="incoming"
      title={showSpeakerTitles ? speaker?.displayName.trim() || sender : undefined}
      titleColor={speaker?.titleColor}
      bubbleClassName="bg-neutral-strong"
      {...shared}
    >
      {text}
    </TranscriptChatMessage>
  );
}
