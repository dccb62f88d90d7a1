import { t } from "@lingui/core/macro";
import { useQuickRepliesStore } from "../../preferences";

const NAMELESS_TITLES = ["", "Unknown", "Unknown caller", "Call"];

const getWaitFirstMessage = (): string => t`I'm typing my reply, bear with me.`;

const getWaitLoopMessages = (): string[] => [
  t`Hold on, typing.`,
  t`One moment.`,
  t`Still typing.`,
  t`Give me a sec.`,
];

function getSubject(callerTitle: string): string {
  const title = callerTitle.trim();
  if (NAMELESS_TITLES.includes(title)) return t`other side`;
  return title.includes(",") ? t`participants` : title;
}

function getWaitIndicatorText(callerTitle: string): string {
  const subject = getSubject(callerTitle);
  return t`Asking ${subject} to be patient`;
}

/** The messages that ask the other side to wait while the user types. The view decides when to send them. */
export function useWaitMessageAction({
  callerTitle,
  enabled: isConnected,
  sendHiddenWaitMessage,
}: {
  callerTitle: string;
  enabled: boolean;
  sendHiddenWaitMessage: (text: string) => Promise<void>;
}) {
  const isWanted = useQuickRepliesStore((replies) => replies.wait.viewOnCallScreen);
  const waitIndicatorEnabled = isConnected && isWanted;
  return {
    waitIndicatorEnabled,
    waitFirstMessage: waitIndicatorEnabled ? getWaitFirstMessage() : "",
    waitLoopMessages: waitIndicatorEnabled ? getWaitLoopMessages() : [],
    waitIndicatorText: waitIndicatorEnabled ? getWaitIndicatorText(callerTitle) : "",
    handleWaitMessageDue(text: string) {
      if (waitIndicatorEnabled && text.trim()) void sendHiddenWaitMessage(text);
    },
  };
}
