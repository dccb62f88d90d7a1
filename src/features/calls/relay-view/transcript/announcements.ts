import type { RelayCallMessage, RelayCallMessages } from "../contract";
import { lookOf, type Parties } from "./line-look";

/** Words settle a few lines above the newest at most. */
const TAIL = 8;

const isSettled = (message: RelayCallMessage) =>
  !(message.kind === "segment" || message.kind === "nst") || message.isFinal;

/** The last lines that a screen reader is to say: what others said, once it is final, and notes on the call. */
export function settledLines(messages: RelayCallMessages, parties: Parties): RelayCallMessage[] {
  const lines: RelayCallMessage[] = [];
  for (let place = Math.max(0, messages.size - TAIL); place < messages.size; place++) {
    const message = messages.at(place);
    if (!message || !isSettled(message)) continue;
    const look = lookOf(message, parties);
    if (look === "heard" || look === "note") lines.push(message);
  }
  return lines;
}
