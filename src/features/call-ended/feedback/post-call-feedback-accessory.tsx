/*
 * Shows the feedback flow after a call in a bottom sheet, one step at a time. The provider
 * receives the handlers and supplies the state; the content below it reads the current step, looks
 * up its component and draws nothing until the state says it is presented. The steps get no props
 * here.
 */
import type { ComponentType } from "react";
import { ModalBottomSheet } from "#/src/design-system/modal-bottom-sheet";
import { useTheme } from "#/src/design-system/theme";
import { useCallEndedContext } from "../call-ended-context";
import { PostCallFeedbackProvider, usePostCallFeedback } from "./post-call-feedback-provider";
import { FeedbackSheetFrame } from "./sheet-frame";
import { SuggestedFeedbackStep, ThankYouStep, UserFeedbackStep, VoteStep } from "./steps";
import type { PostCallFeedbackHandlers, PostCallFeedbackStep } from "./types";

/**
 * The Record type makes the compiler demand a component for every step, so a new step can't be
 * forgotten here.
 */
const STEPS: Record<PostCallFeedbackStep, ComponentType> = {
  vote: VoteStep,
  "suggested-feedback": SuggestedFeedbackStep,
  "user-feedback": UserFeedbackStep,
  "thank-you": ThankYouStep,
};

/**
 * Separate from the sheet below, because a component can't read the context of a provider that it
 * renders itself.
 */
function PostCallFeedbackSheetContent() {
  const { state, meta, actions } = usePostCallFeedback();
  const { colors } = useTheme().tokens;
  const CurrentStep = STEPS[state.step];
  // Stays after the hooks, which React needs called in the same order on every render.
  if (!state.isPresented) return null;
  return (
    <ModalBottomSheet
      dragHandle={false}
      containerColor={colors.miscellaneous.sheet.background.base}
      contentHeight={meta.detent.height}
      onDismissRequest={() => actions.close()}
    >
      <FeedbackSheetFrame>
        <CurrentStep />
      </FeedbackSheetFrame>
    </ModalBottomSheet>
  );
}

export const PostCallFeedbackSheet = (handlers: Omit<PostCallFeedbackHandlers, "isEnabled">) => (
  <PostCallFeedbackProvider {...handlers}>
    <PostCallFeedbackSheetContent />
  </PostCallFeedbackProvider>
);

export function PostCallFeedbackAccessory() {
  const { onOpen, onClose, onSubmit } = useCallEndedContext().accessoryContext.postCallFeedback;
  return <PostCallFeedbackSheet onOpen={onOpen} onClose={onClose} onSubmit={onSubmit} />;
}
