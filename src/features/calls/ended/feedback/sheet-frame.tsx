/*
 * Draws what surrounds each feedback step: a header with the back and close buttons, and a body
 * that either scrolls or centres its content. Which of the two applies follows from the step in
 * the provider's context, through the same list that the sheet uses to size itself. When a
 * scrolling step's content changes size, the frame reports the height needed to show it whole, and
 * the sheet can grow to fit. The steps themselves come in as children, wrapped in a short
 * transition.
 */
import { useLingui } from "@lingui/react/macro";
import { type ReactNode, useEffect, useRef } from "react";
import { ScrollView, View } from "react-native";
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { Icon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { usePostCallFeedback } from "./post-call-feedback-provider";
import type { PostCallFeedbackStep } from "./types";

/**
 * Added to the measured content, because the scroll view reports its content without the header:
 * content of 300 asks for 356. It has to agree with the header's real height, or the last row ends
 * up below the edge.
 */
const HEADER_HEIGHT = 56;
const RISE = 8;
/**
 * Fast at first and slowing towards the end, over 150 ms.
 */
const TIMING = { duration: 150, easing: Easing.out(Easing.cubic) };

/** The steps whose content may be higher than the sheet, above all with the keyboard open. */
export const SCROLLING_STEPS: readonly PostCallFeedbackStep[] = ["suggested-feedback", "user-feedback"];

function FeedbackSheetHeader() {
  const { t } = useLingui();
  const { state, actions } = usePostCallFeedback();
  // On the last step the header is taken out of the layout and floats in the corner, so the thanks
  // are centred in the sheet's full height. On the vote step an empty box takes the place of the
  // back button, which keeps the close button on the right.
  const isOver = state.step === "thank-you";
  return (
    <View
      className={cn(
        "flex-row items-center justify-between px-4 pt-3",
        isOver && "absolute top-0 right-0 z-10",
      )}
    >
      {SCROLLING_STEPS.includes(state.step) ? (
        <IconButton
          variant="naked"
          aria-label={t`Back`}
          accessibilityHint={t`Goes back to the previous feedback step`}
          testID="call-ended-accessory::post-call-feedback-back"
          onPress={actions.goBack}
        >
          <Icon name="arrow-left" allowFontScaling={false} className="size-6 text-icon-neutral-strongest" />
        </IconButton>
      ) : isOver ? null : (
        <View className="size-11" />
      )}
      <IconButton
        variant="naked"
        size={isOver ? "sm" : "md"}
        aria-label={t`Close`}
        accessibilityHint={t`Closes the feedback sheet`}
        testID="call-ended-accessory::post-call-feedback-close"
        onPress={() => actions.close()}
      >
        <Icon
          name="x"
          allowFontScaling={false}
          className={cn("text-icon-neutral-strongest", isOver ? "size-5" : "size-6")}
        />
      </IconButton>
    </View>
  );
}

/** Moves each further step into view from below. */
function StepTransition({ children }: { children: ReactNode }) {
  const { step } = usePostCallFeedback().state;
  // Starts at its end value, so the step present on mount is shown at rest.
  const progress = useSharedValue(1);
  // The step last brought into view. A ref is enough, as changing it needs no render.
  const shown = useRef(step);
  useEffect(() => {
    if (shown.current === step) return;
    shown.current = step;
    // Jumps to the start before animating; otherwise the value would already be at 1 and nothing
    // would move.
    progress.set(0);
    progress.set(withTiming(1, TIMING));
  }, [step, progress]);
  // Fades in while rising: at a progress of 0.25 the content has an opacity of 0.25 and sits (1 -
  // 0.25) * 8 = 6 below its place.
  const style = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: [{ translateY: (1 - progress.get()) * RISE }],
  }));
  return <Animated.View style={style}>{children}</Animated.View>;
}

interface FeedbackSheetFrameProps {
  children: ReactNode;
  /** How high the sheet must be for all of a step that scrolls. */
  onHeightNeeded: (height: number) => void;
}

/**
 * Calls onHeightNeeded from the scroll view alone, so steps that are centred report nothing. Taps
 * that a child handles get through while the keyboard is open, so "Submit" works without first
 * closing it.
 */
export function FeedbackSheetFrame({ children, onHeightNeeded }: FeedbackSheetFrameProps) {
  const { step } = usePostCallFeedback().state;
  const content = <StepTransition>{children}</StepTransition>;
  return (
    <View
      testID="call-ended-accessory::post-call-feedback"
      className="flex-1 bg-miscellaneous-sheet-background-base"
    >
      <FeedbackSheetHeader />
      {SCROLLING_STEPS.includes(step) ? (
        <ScrollView
          testID="call-ended-accessory::post-call-feedback-content-scroll"
          bounces={false}
          showsVerticalScrollIndicator={false}
          nestedScrollEnabled
          keyboardShouldPersistTaps="handled"
          onContentSizeChange={(_width, height) => onHeightNeeded(HEADER_HEIGHT + height)}
          className="flex-1"
        >
          {content}
        </ScrollView>
      ) : (
        <View className="flex-1 items-center justify-center">{content}</View>
      )}
    </View>
  );
}
