import { t } from "@lingui/core/macro";
import { OrderedMap } from "#/packages/core/ordered-map";
import { MessageKind, type TranscriptMessage, type TranscriptMessages } from "./types";

const hasStatus = (message: TranscriptMessage, ...statuses: string[]): boolean =>
  message.kind === MessageKind.Chat && statuses.includes(message.status);

/** Marks messages as failed that still waited to be read out when the call broke off. */
export const giveUpWaiting = (messages: TranscriptMessages): TranscriptMessages =>
  OrderedMap.from(
    [...messages].map(([id, message]) => [
      id,
      hasStatus(message, "sending", "processing") ? { ...message, status: "failed" } : message,
    ]),
  );

/** A message's words on the screen after the call. */
export const getEndedText = (message: TranscriptMessage): string =>
  hasStatus(message, "sending", "failed") ? t`${message.text} (may not have been heard)` : message.text;
