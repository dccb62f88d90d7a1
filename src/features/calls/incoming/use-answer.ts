import { create } from "zustand";
import { getLogger } from "#/src/foundation/logger";
import type { IncomingCall } from "#/src/platform/rtc/ringer";

const logger = getLogger("incoming-call");

/** What has become of the user's answer, by the call's id. */
export const useAnswers = create<Partial<Record<string, "under way" | "failed">>>()(() => ({}));

/** Takes the call; one that the line couldn't connect rings on, to be tried again. */
export async function answerCall({ callId, answer }: IncomingCall): Promise<void> {
  useAnswers.setState({ [callId]: "under way" });
  try {
    await answer();
    // It rings on until the microphone is allowed.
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
