import { OrderedMap } from "#/packages/core/ordered-map";
import {
  MessageKind,
  SystemMessageType,
  type TranscriptMessage,
  type TranscriptMessages,
} from "../../engine/types";
import type { RelayCallMessages } from "../contract";

const isConnectedNote = ({ segmentId }: TranscriptMessage) => segmentId === SystemMessageType.CallConnected;

const selectAll = OrderedMap.selection<TranscriptMessage>((message) => !isConnectedNote(message));
const selectWithoutOwnSpeech = OrderedMap.selection<TranscriptMessage>(
  (message) => !isConnectedNote(message) && message.kind !== MessageKind.Nst,
);

/** The transcript as the call's screen shows it: "Call connected" comes first, wherever it stands among the messages. */
export function selectRelayCallMessages(
  messages: TranscriptMessages,
  { showMySpeech }: { showMySpeech: boolean },
): RelayCallMessages {
  const others = (showMySpeech ? selectAll : selectWithoutOwnSpeech)(messages);
  const connectedNote = messages.get(SystemMessageType.CallConnected);
  if (!connectedNote) return others;
  return {
    size: others.size + 1,
    at: (place) => (place === 0 ? connectedNote : others.at(place - 1)),
  };
}
