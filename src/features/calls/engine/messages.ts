import { OrderedMap } from "#/packages/core/ordered-map";
import { DTMF_MERGE_WINDOW_MS } from "./constants";
import {
  type DtmfMessage,
  MessageKind,
  type NstMessage,
  type SegmentMessage,
  SystemMessageType,
  type TranscriptMessage,
  type TranscriptMessages,
} from "./types";

interface InsertedMessage {
  messages: TranscriptMessages;
  lastDtmfMessageId: string | null;
}

/** The message that a further digit joins: digits typed in one go are one line. */
function findOpenDtmfMessage(
  messages: TranscriptMessages,
  message: DtmfMessage,
  lastDtmfMessageId: string | null,
): DtmfMessage | undefined {
  const last = lastDtmfMessageId === null ? undefined : messages.get(lastDtmfMessageId);
  if (last?.kind !== MessageKind.Dtmf || last.sender !== message.sender) return undefined;
  return message.createdAt - last.createdAt <= DTMF_MERGE_WINDOW_MS ? last : undefined;
}

export function insertMessage(
  messages: TranscriptMessages,
  message: TranscriptMessage,
  lastDtmfMessageId: string | null,
): InsertedMessage {
  if (message.kind !== MessageKind.Dtmf) {
    return { messages: messages.set(message.segmentId, message), lastDtmfMessageId };
  }
  const open = findOpenDtmfMessage(messages, message, lastDtmfMessageId);
  if (!open) {
    return { messages: messages.set(message.segmentId, message), lastDtmfMessageId: message.segmentId };
  }
  const merged = { ...open, text: open.text + message.text, createdAt: message.createdAt };
  // Only a line that something else has followed needs the costly move to the end.
  const others = messages.last === open ? messages : messages.delete(open.segmentId);
  return { messages: others.set(open.segmentId, merged), lastDtmfMessageId: open.segmentId };
}

const isSpoken = (message: TranscriptMessage | undefined): message is SegmentMessage | NstMessage =>
  message?.kind === MessageKind.Segment || message?.kind === MessageKind.Nst;

export const isInterim = (message: TranscriptMessage | undefined): boolean =>
  isSpoken(message) && !message.isFinal;

/** By how much a message changes the number of lines that are still being spoken. */
export function computePartialDelta(
  existing: TranscriptMessage | undefined,
  message: TranscriptMessage,
): -1 | 0 | 1 {
  if (!isSpoken(message)) return 0;
  if (isInterim(existing) && message.isFinal) return -1;
  return existing || message.isFinal ? 0 : 1;
}

/** The connected note opens every transcript, also before words that were spoken while the call connected. */
const orderingTime = (message: TranscriptMessage): number =>
  message.segmentId === SystemMessageType.CallConnected ? 0 : message.createdAt;

export const sortMessages = (messages: TranscriptMessages): TranscriptMessages =>
  OrderedMap.from([...messages].sort(([, a], [, b]) => orderingTime(a) - orderingTime(b)));
