import { t } from "@lingui/core/macro";
import { useState } from "react";
import { toast } from "#/src/design-system/toast";
import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import { endCall } from "../engine/end-call";
import { selectIsConnected } from "../engine/selectors";
import { callActions, useCallStore } from "../engine/store";
import { MessageKind } from "../engine/types";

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

/** Answers whether the message is on its way to the other side. */
async function sendMessage(text: string): Promise<boolean> {
  const callId = getConnectedCallId();
  if (callId === null) return false;
  try {
    const { messageId, sender } = await MavuRtc.sendChatMessage(callId, text);
    callActions.addMessage(callId, {
      kind: MessageKind.Chat,
      segmentId: messageId,
      createdAt: Date.now(),
      sender,
      status: "processing",
      text,
    });
    return true;
  } catch (error) {
    logger.error("sendChatMessage failed", { callId, error });
    toast.error(t`Couldn't send your message. Please try again.`);
    return false;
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

/** The digits stay out of the logs: they may be a card's number. */
async function sendDtmf(digit: string): Promise<void> {
  const callId = getConnectedCallId();
  if (callId === null) return;
  if (!TONE.test(digit)) {
    logger.warn("sendDtmf ignored invalid digit", { callId });
    return;
  }
  try {
    const { messageId, sender } = await MavuRtc.sendDTMF(callId, digit);
    callActions.addMessage(callId, {
      kind: MessageKind.Dtmf,
      segmentId: messageId,
      createdAt: Date.now(),
      sender,
      text: digit,
    });
  } catch (error) {
    logger.error("sendDtmf failed", { callId, error });
  }
}

const actions = { hangupCall, sendMessage, sendHiddenWaitMessage, sendDtmf };

interface UnsentMessage {
  /** Counts up: each is to be given back once. */
  id: number;
  text: string;
}

/** What the user types must not be lost: `unsentMessage` is the last text that didn't get through. */
export function useCallActions() {
  const [unsentMessage, setUnsentMessage] = useState<UnsentMessage>();
  return {
    ...actions,
    unsentMessage,
    sendMessage: async (text: string) => {
      if (await sendMessage(text)) return;
      setUnsentMessage((last) => ({ id: (last?.id ?? 0) + 1, text }));
    },
  };
}
