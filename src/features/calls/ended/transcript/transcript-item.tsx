import { formatPreferredTime } from "#/src/foundation/times/time-labels";
import { type CallEntry, MessageKind, type TranscriptMessage } from "../../engine/types";
import { getEndedText } from "../../engine/unheard";
import { type BubbleText, TranscriptChatMessage, TranscriptDtmfMessage } from "./transcript-messages";

/** What all rows of a transcript share. */
export interface TranscriptItemOptions extends BubbleText {
  localUserId: string | undefined;
  participants: CallEntry["participants"];
  showSpeakerTitles: boolean;
}

export function TranscriptItem({
  item,
  localUserId,
  participants,
  showSpeakerTitles,
  ...bubbleText
}: TranscriptItemOptions & { item: TranscriptMessage }) {
  const { kind, sender, createdAt } = item;
  const text = getEndedText(item);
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
