/*
 * Runs the exchange with the user: it holds the step, the stars and the feedback, and shares them
 * with the sheet's components through a context. A vote leads, after a short delay, straight to
 * sending for five stars and to the reasons for fewer. A chosen reason is sent as it is, while the
 * empty text first opens the field for the user's own words. Sending shows the thanks at once, and
 * the countdown to closing starts when the request settles. One timer serves both delays, so
 * closing or going back cancels whichever is pending.
 */
import { createContext, type ReactNode, use, useEffect, useEffectEvent, useRef, useState } from "react";
import { playImpactHaptic } from "#/src/design-system/haptics";
import { useTheme } from "#/src/design-system/theme";
import { useFontScale } from "#/src/platform/window";
import { getPostCallFeedbackDetents, STAR_TRANSITION_DELAY_MS, THANK_YOU_AUTO_CLOSE_MS } from "./constants";
import type { PostCallFeedbackHandlers, PostCallFeedbackResult, PostCallFeedbackStep } from "./types";

interface PostCallFeedbackContextValue {
  state: {
    /** A reason's id, or the user's own words: the empty text once "Other" is chosen. */
    feedback: string | null;
    isPresented: boolean;
    isSubmitting: boolean;
    step: PostCallFeedbackStep;
    vote: number | null;
  };
  meta: {
    /**
     * Also true for the empty text, where submitting leads to the next step instead of sending.
     */
    canSubmitSuggestedFeedback: boolean;
    detent: { height: number };
    feedbackPlaceholderColor: string;
    selectedStarColor: string;
  };
  actions: {
    close: (result?: PostCallFeedbackResult) => void;
    goBack: () => void;
    selectFeedback: (feedback: string) => void;
    selectVote: (vote: number) => void;
    submitSuggestedFeedback: () => void;
    submitUserFeedback: () => void;
  };
}

const PostCallFeedbackContext = createContext<PostCallFeedbackContextValue | null>(null);

export function usePostCallFeedback(): PostCallFeedbackContextValue {
  const value = use(PostCallFeedbackContext);
  if (!value) throw new Error("usePostCallFeedback must be used inside PostCallFeedbackProvider");
  return value;
}

/** Runs a task after a delay. Starting another one cancels it. */
function useSingleTimer() {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const cancel = () => clearTimeout(timer.current);
  // Without this, a pending vote would still be sent after the provider is unmounted.
  useEffect(() => () => clearTimeout(timer.current), []);
  return {
    cancel,
    start(task: () => void, delay: number) {
      cancel();
      timer.current = setTimeout(task, delay);
    },
  };
}

interface PostCallFeedbackProviderProps extends Omit<PostCallFeedbackHandlers, "isEnabled"> {
  children?: ReactNode;
}

/** Asks for stars, then for what went wrong, sends the answer and says thanks. */
export function PostCallFeedbackProvider({
  onOpen,
  onClose,
  onSubmit,
  children,
}: PostCallFeedbackProviderProps) {
  const { colors } = useTheme().tokens;
  const detents = getPostCallFeedbackDetents({ fontScale: useFontScale() });
  const [step, setStep] = useState<PostCallFeedbackStep>("vote");
  const [vote, setVote] = useState<number | null>(null);
  const [feedback, setFeedback] = useState<string | null>(null);
  const [isPresented, setIsPresented] = useState(true);
  const [isSubmitting, setIsSubmitting] = useState(false);
  // What was handed to onSubmit. It can differ from the state: after picking a reason, going back
  // and giving five stars, the state still holds the reason while the answer sent has null.
  const submitted = useRef<PostCallFeedbackResult>(undefined);
  // A ref, because a second press can arrive before isSubmitting has rendered.
  const isInFlight = useRef(false);
  const timer = useSingleTimer();

  // Lets the effect run once on mount and still call the current onOpen, without listing it as a
  // dependency.
  const open = useEffectEvent(onOpen);
  useEffect(() => open(), []);

  const close = (result?: PostCallFeedbackResult) => {
    timer.cancel();
    setIsPresented(false);
    // An explicit result wins, then the answer already submitted, then the unsent choice. Closing
    // before any star is chosen reports undefined.
    onClose(result ?? submitted.current ?? (vote === null ? undefined : { vote, feedback }));
  };

  const submit = async (result: PostCallFeedbackResult) => {
    if (isInFlight.current) return;
    isInFlight.current = true;
    submitted.current = result;
    setIsSubmitting(true);
    setStep("thank-you");
    // Thanks the user even if the request fails.
    await onSubmit(result).catch(() => {});
    // The result is passed along because this close belongs to an earlier render, whose vote and
    // feedback may be out of date.
    timer.start(() => close(result), THANK_YOU_AUTO_CLOSE_MS);
    setIsSubmitting(false);
    isInFlight.current = false;
  };

  // The stars light up at once, but the step waits, so a second tap within the delay replaces the
  // first and the last one counts.
  const selectVote = (stars: number) => {
    setVote(stars);
    playImpactHaptic("heavy");
    timer.start(() => {
      // Uses the argument, since the vote in this closure is still the one from before the tap.
      if (stars === 5) void submit({ vote: stars, feedback: null });
      else setStep("suggested-feedback");
    }, STAR_TRANSITION_DELAY_MS);
  };

  const goBack = () => {
    timer.cancel();
    if (step === "user-feedback") {
      // Drops the typed words but keeps "Other" selected, as the empty text stands for it. Going
      // back from the reasons leaves both vote and reason untouched.
      setFeedback("");
      setStep("suggested-feedback");
    } else setStep("vote");
  };

  const submitSuggestedFeedback = () => {
    // With null, meaning nothing is chosen, neither branch runs.
    if (feedback === "") setStep("user-feedback");
    else if (vote !== null && feedback !== null) void submit({ vote, feedback });
  };

  const submitUserFeedback = () => {
    // The words go out untrimmed, and an empty field is sent as the empty text.
    if (vote !== null) void submit({ vote, feedback: feedback ?? "" });
  };

  return (
    <PostCallFeedbackContext
      value={{
        state: { feedback, isPresented, isSubmitting, step, vote },
        meta: {
          canSubmitSuggestedFeedback: feedback !== null,
          detent: detents[step],
          feedbackPlaceholderColor: colors.text.neutral.weak,
          selectedStarColor: colors.miscellaneous.banner.strong,
        },
        actions: {
          close,
          goBack,
          selectFeedback: setFeedback,
          selectVote,
          submitSuggestedFeedback,
          submitUserFeedback,
        },
      }}
    >
      {children}
    </PostCallFeedbackContext>
  );
}
