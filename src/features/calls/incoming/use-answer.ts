import { useState } from "react";
import { getLogger } from "#/src/foundation/logger";
import type { IncomingCall } from "#/src/platform/rtc/ringer";
import { callActions, useCallStore } from "../engine/store";

const logger = getLogger("incoming-call");

/** Takes the call; one that the line couldn't connect rings on, to be tried again. */
export function useAnswer(call: IncomingCall) {
  const [answering, setAnswering] = useState<"not yet" | "now" | "failed">("not yet");
  const answer = async () => {
    setAnswering("now");
    callActions.clearCallPreflightBlockerState();
    try {
      await call.answer();
      // It rings on until the microphone is allowed.
      if (useCallStore.getState().callPreflightBlockerState) setAnswering("not yet");
    } catch (error) {
      logger.warn("The call could not be answered", { error });
      setAnswering("failed");
    }
  };
  return { answer: () => void answer(), isAnswering: answering === "now", hasFailed: answering === "failed" };
}
