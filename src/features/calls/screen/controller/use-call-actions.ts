import { t } from "@lingui/core/macro";
import { toast } from "#/src/design-system/toast";
import { getLogger } from "#/src/foundation/logger";
import { randomUUID } from "#/src/platform/random-uuid";
import { MavuRtc } from "#/src/platform/rtc";
import { LINE_TEXT_LENGTH } from "#/src/platform/rtc/line-protocol";
import { endCall } from "../../engine/end-call";
import { getEntry, isOver, selectIsConnected } from "../../engine/selectors";
import { callActions, useCallStore } from "../../engine/store";
import { MessageKind } from "../../engine/types";

const TONE = /^[0-9*#]$/;

const logger = getLogger("call-actions");

function getConnectedCallId(): string | null {
  const state = useCallStore.getState();
  return selectIsConnected(state) ? state.activeCallId : null;
}

async function hangupCall(): Promise<void> {
  try {
    await endCall();
  } catch (error) {
    logger.error("hangupCall failed", { error });
  }
}

/** Moves a refused message back into the text field, before what was typed since. Answers false after the call. */
function takeBack(callId: string, messageId: string): boolean {
  const entry = getEntry(callId);
  const message = entry?.messages.get(messageId);
  if (!entry || !message || isOver(entry)) return false;
  const draft = entry.draft.trim() ? `${message.text} ${entry.draft}` : message.text;
  callActions.updateCall(callId, { draft, messages: entry.messages.delete(messageId) });
  return true;
}

/** Splits a long text between words. Half of the line's limit, because the line may count a character twice. */
const LETTERS = `\\S.{0,${LINE_TEXT_LENGTH / 2 - 1}}`;
const PIECE = new RegExp(`${LETTERS}(?!\\S)|${LETTERS}`, "gsu");

/** Shows the message in the transcript at once. While the line is lost, the message waits for its return. */
async function sendMessage(text: string): Promise<void> {
  const callId = getConnectedCallId();
  if (callId === null) return;
  const pieces = text.length > LINE_TEXT_LENGTH ? text.match(PIECE) : null;
  const refused = await Promise.all((pieces ?? [text]).map((piece) => sendPiece(callId, piece)));
  let isTakenBack = false;
  // From the last piece to the first, since each is put before the text in the field.
  for (const messageId of refused.reverse()) {
    if (messageId === undefined) continue;
    if (takeBack(callId, messageId)) isTakenBack = true;
    else callActions.updateMessageStatus({ callId, messageId, status: "failed" });
  }
  if (isTakenBack) toast.error(t`Couldn't send your message. Please try again.`);
}

/** Answers with the message's id if the line refuses it. */
async function sendPiece(callId: string, text: string): Promise<string | undefined> {
  const segmentId = randomUUID();
  callActions.addMessage(callId, {
    kind: MessageKind.Chat,
    segmentId,
    createdAt: Date.now(),
    sender: "",
    status: "sending",
    text,
  });
  try {
    callActions.confirmMessage(callId, segmentId, await MavuRtc.sendChatMessage(callId, text));
  } catch (error) {
    logger.error("sendChatMessage failed", { callId, error });
    return segmentId;
  }
}

/** The other side hears it; the transcript doesn't show it. */
async function sendHiddenWaitMessage(text: string): Promise<void> {
  const callId = getConnectedCallId();
  if (callId === null) return;
  try {
    await MavuRtc.sendChatMessage(callId, text);
  } catch (error) {
    logger.error("sendHiddenWaitMessage failed", { callId, error });
  }
}

/** Removes one refused digit from its line in the transcript, which may hold others as well. */
function takeBackDigit(callId: string, lineId: string, digit: string): void {
  const entry = getEntry(callId);
  const line = entry?.messages.get(lineId);
  if (!entry || !line || isOver(entry)) return;
  const at = line.text.lastIndexOf(digit);
  const text = line.text.slice(0, at) + line.text.slice(at + 1);
  const { messages } = entry;
  callActions.updateCall(callId, {
    messages: text ? messages.set(lineId, { ...line, text }) : messages.delete(lineId),
  });
}

/** Shows the digit at once, or the user would press again. Never logs it: it may be part of a card's number. */
async function sendDtmf(digit: string): Promise<void> {
  const callId = getConnectedCallId();
  if (callId === null) return;
  if (!TONE.test(digit)) {
    logger.warn("sendDtmf ignored invalid digit", { callId });
    return;
  }
  callActions.addMessage(callId, {
    kind: MessageKind.Dtmf,
    segmentId: randomUUID(),
    createdAt: Date.now(),
    sender: "",
    text: digit,
  });
  const lineId = getEntry(callId)?.lastDtmfMessageId ?? "";
  try {
    await MavuRtc.sendDTMF(callId, digit);
  } catch (error) {
    logger.error("sendDtmf failed", { callId, error });
    takeBackDigit(callId, lineId, digit);
    if (getConnectedCallId() === callId) toast.error(t`Couldn't send ${digit}. Please try again.`);
  }
}

const actions = { hangupCall, sendMessage, sendHiddenWaitMessage, sendDtmf };

export const useCallActions = () => actions;
