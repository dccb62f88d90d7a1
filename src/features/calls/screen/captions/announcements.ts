import { t } from "@lingui/core/macro";
import type { RelayCallMessage, RelayCallMessages, RelayCallStrings } from "../contract";
import { lookOf, type Parties, turnOf } from "./line-look";

/** How many of the last lines can still change. Those above are final. */
const TAIL = 8;

const isSettled = (message: RelayCallMessage) =>
  !(message.kind === "segment" || message.kind === "nst") || message.isFinal;

/**
 * The last lines that a screen reader is to say: what others said, once it is final, notes on the call, and what was
 * typed, once the other side has heard it.
 */
export function settledLines(messages: RelayCallMessages, parties: Parties): RelayCallMessage[] {
  const lines: RelayCallMessage[] = [];
  for (let place = Math.max(0, messages.size - TAIL); place < messages.size; place++) {
    const message = messages.at(place);
    if (!message || !isSettled(message)) continue;
    const look = lookOf(message, parties);
    const isHeard = message.kind === "chat" && message.status === "completed";
    if (look === "heard" || look === "note" || isHeard) lines.push(message);
  }
  return lines;
}

export function announcementOf(
  message: RelayCallMessage,
  parties: Parties,
  strings: Pick<RelayCallStrings, "messageCompleted">,
): string {
  const { look, speaker } = turnOf(message, undefined, parties);
  if (look === "typed") return `${t`You: ${message.text}`}, ${strings.messageCompleted}`;
  return speaker ? `${speaker}: ${message.text}` : message.text;
}

/** A screen reader says only text that has changed: a repeated answer gets an invisible space at its end. */
export const distinct = (text: string, before: string): string => (text === before ? `${text}\u00A0` : text);
