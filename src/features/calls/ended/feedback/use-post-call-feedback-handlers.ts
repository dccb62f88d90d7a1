/*
 * Turns a feedback answer into a patch of the ended call's record, and supplies handlers for
 * opening and closing that do nothing.
 */
import { usePatchCall } from "#/src/api/queries/calls";
import type { CallEntry } from "../../engine/types";
import { logger } from "../logger";
import type { PostCallFeedbackHandlers, PostCallFeedbackResult } from "./types";

/**
 * Defined once outside the hook, so their identity stays the same between renders.
 */
const handlePostCallFeedbackOpen = () => {};
const handlePostCallFeedbackClose = () => {};

/** Saves the user's feedback in the call's record. */
export function useCallEndedPostCallFeedback({
  callResult: { callId },
}: Pick<CallEntry, "callResult">): PostCallFeedbackHandlers {
  const { mutateAsync } = usePatchCall();

  const onSubmit = async ({ vote, feedback }: PostCallFeedbackResult) => {
    // Resolves instead of throwing, so the user is thanked in this case too.
    if (!callId) {
      logger.warn("post-call feedback submit skipped without call id");
      return;
    }
    try {
      // Null leaves the key out, so five stars send just { vote: 5 }, while the empty text is
      // still sent.
      await mutateAsync({ path: { id: callId }, body: { vote, ...(feedback !== null && { feedback }) } });
    } catch (error) {
      logger.warn("failed to submit post-call feedback", { callId, error });
      // Passed on so that the caller learns of the failure; the feedback provider ignores it and
      // says thanks anyway.
      throw error;
    }
  };

  return {
    isEnabled: callId !== "",
    onOpen: handlePostCallFeedbackOpen,
    onClose: handlePostCallFeedbackClose,
    onSubmit,
  };
}
