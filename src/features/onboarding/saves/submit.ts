/*
 * Runs the save of a step and keeps the pending flag and error text for its screen. `run` clears
 * the old error, awaits the request and then calls `onSuccess`; a failure is logged and becomes a
 * text chosen by the error category.
 */
import { useRef, useState } from "react";
import { logger } from "#/src/foundation/logger";
import { getOnboardingApiErrorMessage, type OnboardingErrorCategory } from "./error-message";

interface OnboardingSubmitOptions<Args extends unknown[]> {
  mutateAsync: (...args: Args) => Promise<unknown>;
  errorCategory: OnboardingErrorCategory;
  logLabel: string;
}

/** Saves the answer of a step, one request at a time. A failure becomes the step's error text. */
export function useOnboardingSubmit<Args extends unknown[]>({
  mutateAsync,
  errorCategory,
  logLabel,
}: OnboardingSubmitOptions<Args>) {
  const [isPending, setPending] = useState(false);
  const [submitError, setSubmitError] = useState<string>();
  // A ref, since state changes only with the next render, and a second tap before it would still
  // see `isPending` as false.
  const running = useRef(false);

  return {
    isPending,
    submitError,
    clearError: () => setSubmitError(undefined),
    /** Never rejects. */
    run: async (onSuccess: () => void, ...args: Args): Promise<void> => {
      if (running.current) return;
      running.current = true;
      setSubmitError(undefined);
      setPending(true);
      try {
        await mutateAsync(...args);
        // Within the try too, so that an exception from here can't reject `run` or leave `running`
        // set.
        onSuccess();
      } catch (error) {
        logger.warn(`[onboarding] ${logLabel} submit failed`, { err: error });
        setSubmitError(getOnboardingApiErrorMessage(errorCategory, error));
      }
      running.current = false;
      setPending(false);
    },
  };
}
