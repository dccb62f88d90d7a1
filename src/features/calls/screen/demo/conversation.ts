import { OrderedMap } from "#/packages/core/ordered-map";
import type { RelayCallMessage, RelayCallParticipant } from "../contract";

export const ME = "me";
const ADA = "+12125550101";
const BEN = "+12125550102";

const participant = (
  phoneNumber: string,
  displayName: string,
  titleColor: RelayCallParticipant["titleColor"],
): RelayCallParticipant => ({
  identity: `sip_${phoneNumber}`,
  phoneNumber,
  state: "active",
  sipCallStatus: "active",
  displayName,
  formattedNumber: phoneNumber,
  titleColor,
});

export const PARTICIPANTS = {
  [ADA]: participant(ADA, "Ada Moreno", "blue"),
  [BEN]: participant(BEN, "Dr. Ben Okafor", "orange"),
};

type Saying = readonly [who: string, text: string, kind?: RelayCallMessage["kind"]];

const TALK: readonly [Saying, ...Saying[]] = [
  [ADA, "Good morning, Lakeside Medical, this is Ada."],
  [ADA, "How can I help you today?"],
  [ME, "Hi, I'd like to move my appointment on Thursday.", "chat"],
  [ADA, "Of course. Let me see what we have."],
  [ADA, "Would next Monday at half past ten suit you, or is the afternoon better?"],
  [ME, "Monday morning is fine.", "nst"],
  [BEN, "Hello, it's Ben. Please don't eat anything for eight hours before you come in."],
  [BEN, "Water is all right."],
  [ME, "Thank you, I'll remember that.", "chat"],
  [ME, "1 2 #", "dtmf"],
  [ADA, "You're all set. See you on Monday!"],
];

/** An hour ago, so that a screen reader doesn't announce these lines. */
const START = Date.now() - 3_600_000;

const HEARD = TALK.filter(([, , kind]) => kind === undefined);

function message(place: number, isConference: boolean, talk: readonly Saying[] = TALK): RelayCallMessage {
  const [who, text, kind = "segment"] = talk[place % talk.length] ?? TALK[0];
  const common = { segmentId: `line-${place}`, text, sender: who, createdAt: START + place * 1000 };
  if (kind === "chat") return { ...common, kind, status: "completed" };
  if (kind === "nst") return { ...common, kind, isFinal: true };
  if (kind === "dtmf") return { ...common, kind };
  return { ...common, kind: "segment", isFinal: true, trackId: who, showSpeakerTitle: isConference };
}

const CONNECTED: RelayCallMessage = {
  kind: "system",
  type: "call_connected",
  segmentId: "call_connected",
  sender: "system",
  text: "Call connected",
  createdAt: START,
};

/** With 0 lines, the call hasn't been answered yet. */
export const conversation = (lines: number, isConference: boolean): OrderedMap<RelayCallMessage> =>
  OrderedMap.from([
    ...(lines > 0 ? [[CONNECTED.segmentId, CONNECTED] as const] : []),
    ...Array.from({ length: lines }, (_, place) => {
      const line = message(place, isConference);
      return [line.segmentId, line] as const;
    }),
  ]);

/** The far end's next words, one more each time; the whole sentence settles, and another begins. */
export function sayNextWord(
  messages: OrderedMap<RelayCallMessage>,
  isConference: boolean,
): OrderedMap<RelayCallMessage> {
  const { last } = messages;
  const isSpeaking = last?.kind === "segment" && !last.isFinal;
  const place = isSpeaking ? messages.size - 2 : messages.size - 1;
  const full = message(place, isConference, HEARD);
  const words = full.text.split(" ");
  const said = isSpeaking ? last.text.split(" ").length + 1 : 1;
  const isFinal = said > words.length;
  const text = isFinal
    ? full.text
    : words
        .slice(0, said)
        .join(" ")
        .replace(/[.,?!]$/, "");
  return messages.set(full.segmentId, { ...full, text, isFinal } as RelayCallMessage);
}

export function hear(
  messages: OrderedMap<RelayCallMessage>,
  text: string,
  isFinal: boolean,
): OrderedMap<RelayCallMessage> {
  const { last } = messages;
  const segmentId = last?.kind === "segment" && !last.isFinal ? last.segmentId : `heard-${messages.size}`;
  const createdAt = Date.now();
  return messages.set(segmentId, {
    kind: "segment",
    segmentId,
    text,
    isFinal,
    sender: ADA,
    trackId: ADA,
    createdAt,
  });
}
