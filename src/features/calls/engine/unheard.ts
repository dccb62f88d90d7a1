import { t } from "@lingui/core/macro";
import { OrderedMap } from "#/packages/core/ordered-map";
import { MessageKind, type TranscriptMessage, type TranscriptMessages } from "./types";

/** Sent, but not yet read out to the other side. */
const isWaiting = (message: TranscriptMessage): boolean =>
  message.kind === MessageKind.Chat && message.status === "processing";

/** After a call that broke off nobody reads out what was still waiting. */
export const giveUpWaiting = (messages: TranscriptMessages): TranscriptMessages =>
  OrderedMap.from(
    [...messages].map(([id, message]) => [
      id,
      isWaiting(message) ? { ...message, status: "failed" } : message,
    ]),
  );

/** A message's words as they are kept. Whoever reads them later must not take for said what nobody heard. */
export const getKeptText = (message: TranscriptMessage): string =>
  message.kind === MessageKind.Chat && message.status === "failed"
    ? t`${message.text} (may not have been heard)`
    : message.text;

/** The same on the screen after the call, while the line still reads out what was sent before its end. */
export const getEndedText = (message: TranscriptMessage): string =>
  isWaiting(message) ? t`${message.text} (being read out)` : getKeptText(message);
