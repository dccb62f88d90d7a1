/*
 * Shows the feedback questions in a modal bottom sheet. The accessory takes its handlers from the
 * call-ended context and hands them to the provider, which owns the state of the whole exchange.
 * The content sits below the provider because the hook it reads throws outside of it. It picks the
 * component for the current step and works out the sheet's height, partly from what the frame
 * reports back.
 */
import { useLingui } from "@lingui/react/macro";
import { type ComponentType, useState } from "react";
import { View } from "react-native";
import { ModalBottomSheet } from "#/src/design-system/modal-bottom-sheet";
import { useTheme } from "#/src/design-system/theme";
import { useCoveredBottom } from "#/src/foundation/insets";
import { useCallEndedContext } from "../call-ended-context";
import { PostCallFeedbackProvider, usePostCallFeedback } from "./post-call-feedback-provider";
import { FeedbackSheetFrame, SCROLLING_STEPS } from "./sheet-frame";
import { SuggestedFeedbackStep, ThankYouStep, UserFeedbackStep, VoteStep } from "./steps";
import type { PostCallFeedbackHandlers, PostCallFeedbackStep } from "./types";

/**
 * Typed as a full record, so a step added to the union without a component here fails to compile.
 */
const STEPS: Record<PostCallFeedbackStep, ComponentType> = {
  vote: VoteStep,
  "suggested-feedback": SuggestedFeedbackStep,
  "user-feedback": UserFeedbackStep,
  "thank-you": ThankYouStep,
};

function PostCallFeedbackSheetContent() {
  const { t } = useLingui();
  const { state, meta, actions } = usePostCallFeedback();
  const { colors } = useTheme().tokens;
  // Counted in the sheet's height and rendered again as an empty view under the frame, so the
  // frame itself keeps its full height. With a detent of 300, a needed height of 340 and 34
  // covered, a scrolling step gets 340 + 34 = 374.
  const roomBelow = useCoveredBottom();
  // Stays 0 until a scrolling step is measured, and keeps the last measure afterwards; that is why
  // steps that don't scroll ignore it.
  const [neededHeight, setNeededHeight] = useState(0);
  const isScrolling = SCROLLING_STEPS.includes(state.step);
  // On a narrow phone the reasons take more rows, and "Submit" must not lie below the edge.
  const contentHeight = Math.max(meta.detent.height, isScrolling ? neededHeight : 0) + roomBelow;
  const CurrentStep = STEPS[state.step];
  // Must come after the hooks above, which have to run in the same order on each render.
  if (!state.isPresented) return null;
  return (
    <ModalBottomSheet
      accessibilityLabel={t`Call feedback`}
      dragHandle={false}
      containerColor={colors.miscellaneous.sheet.background.base}
      contentHeight={contentHeight}
      minPartialHeight={contentHeight}
      onDismissRequest={() => actions.close()}
    >
      <FeedbackSheetFrame onHeightNeeded={setNeededHeight}>
        <CurrentStep />
      </FeedbackSheetFrame>
      <View style={{ height: roomBelow }} />
    </ModalBottomSheet>
  );
}

const PostCallFeedbackSheet = (handlers: Omit<PostCallFeedbackHandlers, "isEnabled">) => (
  <PostCallFeedbackProvider {...handlers}>
    <PostCallFeedbackSheetContent />
  </PostCallFeedbackProvider>
);

export function PostCallFeedbackAccessory() {
  const { onOpen, onClose, onSubmit } = useCallEndedContext().accessoryContext.postCallFeedback;
  return <PostCallFeedbackSheet onOpen={onOpen} onClose={onClose} onSubmit={onSubmit} />;
}
