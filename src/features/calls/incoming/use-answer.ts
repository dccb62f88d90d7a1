import { create } from "zustand";
import { getLogger } from "#/src/foundation/logger";
import type { IncomingCall } from "#/src/platform/rtc/ringer";

const logger = getLogger("incoming-call");

/** What has become of the user's answer, by the call's id. */
export const useAnswers = create<Partial<Record<string, "under way" | "failed">>>()(() => ({}));

/** Answers the call. If that fails, the call still rings, and the user can try again. */
export async function answerCall({ callId, answer }: IncomingCall): Promise<void> {
  useAnswers.setState({ [callId]: "under way" });
  try {
    await answer();
    // The call may still ring: it isn't answered if the user doesn't allow the microphone.
    useAnswers.setState({ [callId]: undefined });
  } catch (error) {
    logger.warn("The call could not be answered", { error });
    useAnswers.setState({ [callId]: "failed" });
  }
}

export function useAnswer(call: IncomingCall) {
  const answer = useAnswers((answers) => answers[call.callId]);
  return {
    answer: () => void answerCall(call),
    isAnswering: answer === "under way",
    hasFailed: answer === "failed",
  };
}
