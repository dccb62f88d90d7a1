import { CallState } from "#/src/platform/rtc/contract";
import { useQuickRepliesStore } from "../../preferences";
import type { CallWithoutWords } from "./call-without-words";
import { useIntroMessageAction } from "./intro-message";
import { useWaitMessageAction } from "./wait-messages";

/** The quick messages of a call: the intro, the pleas for patience, and "Can you repeat?". */
export function useCallMessageActions({
  activeCallId,
  activeEntry,
  callerTitle,
  sendHiddenWaitMessage,
  sendMessage,
}: {
  activeCallId: string | null;
  activeEntry: CallWithoutWords;
  callerTitle: string;
  sendHiddenWaitMessage: (text: string) => Promise<void>;
  sendMessage: (text: string) => Promise<void>;
}) {
  const repeat = useQuickRepliesStore((replies) => replies.repeat);
  const intro = useIntroMessageAction({ activeCallId, activeEntry, sendMessage });
  const wait = useWaitMessageAction({
    callerTitle,
    // Not while the line is lost: all these messages would be said at once when it is back.
    enabled: activeEntry.state === CallState.Connected && !activeEntry.isReconnecting,
    sendHiddenWaitMessage,
  });
  return {
    ...intro,
    ...wait,
    repeatEnabled: repeat.viewOnCallScreen && repeat.message.trim() !== "",
    repeatMessage: repeat.message,
  };
}
