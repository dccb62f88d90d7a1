import { useEffect, useEffectEvent, useState } from "react";
import { getEntry } from "../../engine/selectors";
import { callActions } from "../../engine/store";
import { type QuickReply, useQuickRepliesStore } from "../../preferences";
import type { CallWithoutWords } from "./call-without-words";

/** How long after the answer the intro is offered. */
const INTRO_PROMPT_TIMEOUT_MS = 20_000;

type IntroProgress = Pick<
  CallWithoutWords,
  "introHumanAnsweredAt" | "introPromptDismissed" | "introAutoSendAttempted"
>;

function getRelayCallIntroRuntimeState(entry: IntroProgress, intro: QuickReply) {
  const introMessage = intro.message.trim() || undefined;
  const isDue = entry.introHumanAnsweredAt !== undefined && introMessage !== undefined;
  return {
    introMessage,
    introPromptVisible:
      isDue && intro.viewOnCallScreen && !intro.sendAsCallStarts && !entry.introPromptDismissed,
    shouldAutoSendIntro: isDue && intro.sendAsCallStarts && !entry.introAutoSendAttempted,
  };
}

/** Sends the user's introduction once the other side answers, or offers it for some seconds. */
export function useIntroMessageAction({
  activeCallId,
  activeEntry,
  sendMessage,
}: {
  activeCallId: string | null;
  activeEntry: CallWithoutWords;
  sendMessage: (text: string) => Promise<void>;
}) {
  const intro = useQuickRepliesStore((replies) => replies.intro);
  const { introHumanAnsweredAt = 0 } = activeEntry;
  const state = getRelayCallIntroRuntimeState(activeEntry, intro);
  const { introMessage, introPromptVisible, shouldAutoSendIntro } = state;
  // Without this, a screen that opens again after the time is up would show the offer for a moment.
  const [drawnAt] = useState(Date.now);

  const dismissPrompt = () => {
    if (activeCallId !== null) callActions.updateCall(activeCallId, { introPromptDismissed: true });
  };

  const sendIntro = useEffectEvent((callId: string, message: string) => {
    if (getEntry(callId)?.introAutoSendAttempted) return;
    callActions.updateCall(callId, { introAutoSendAttempted: true, introPromptDismissed: true });
    void sendMessage(message);
  });
  useEffect(() => {
    if (activeCallId !== null && shouldAutoSendIntro && introMessage) sendIntro(activeCallId, introMessage);
  }, [activeCallId, introMessage, shouldAutoSendIntro]);

  useEffect(() => {
    if (activeCallId === null || !introPromptVisible) return;
    const remaining = Math.max(0, introHumanAnsweredAt + INTRO_PROMPT_TIMEOUT_MS - Date.now());
    const timer = setTimeout(
      () => callActions.updateCall(activeCallId, { introPromptDismissed: true }),
      remaining,
    );
    return () => clearTimeout(timer);
  }, [activeCallId, introHumanAnsweredAt, introPromptVisible]);

  return {
    introMessage,
    introPromptVisible: introPromptVisible && drawnAt - introHumanAnsweredAt < INTRO_PROMPT_TIMEOUT_MS,
    handleSendChatMessage(text: string) {
      if (text.trim()) dismissPrompt();
      void sendMessage(text);
    },
    /** The view puts the intro into its field; sending it is up to the user. */
    handleUseIntroMessage: dismissPrompt,
  };
}
