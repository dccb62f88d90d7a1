import { useRef, useState } from "react";
import { logger } from "#/src/foundation/logger";
import { getOnboardingApiErrorMessage, type OnboardingErrorCategory } from "./error-message";

interface SettingsSelectionOptions<Value> {
  /** The answer given earlier. */
  restored: Value | null | undefined;
  onSubmit: (value: Value) => Promise<unknown>;
  /** Opens the next step. Called before the answer is saved. */
  onSubmitSuccess: (value: Value) => void;
  errorCategory: OnboardingErrorCategory;
  logLabel: string;
}

/** For a question with one answer: a tap chooses it, opens the next step and saves the answer in the background. */
export function useSettingsSelectionController<Value>({
  restored,
  onSubmit,
  onSubmitSuccess,
  errorCategory,
  logLabel,
}: SettingsSelectionOptions<Value>) {
  const [selected, setSelected] = useState(restored);
  const [submitError, setSubmitError] = useState<string>();
  const saving = useRef(false);

  const choose = (value: Value | null | undefined) => {
    setSelected(value);
    setSubmitError(undefined);
  };

  const save = async (value: Value) => {
    saving.current = true;
    try {
      // Starts the request only after `onSubmitSuccess` has opened the next step.
      await Promise.resolve();
      await onSubmit(value);
    } catch (error) {
      logger.warn(`[onboarding] ${logLabel} submit failed`, { err: error });
      setSubmitError(getOnboardingApiErrorMessage(errorCategory, error));
    }
    saving.current = false;
  };

  return {
    selected,
    submitError,
    isPending: false,
    /** Shows the card as chosen as soon as it is touched. */
    onPressStart: (value: Value) => {
      if (!saving.current) choose(value);
    },
    onSelect: (value: Value) => {
      if (saving.current) return;
      choose(value);
      void save(value);
      onSubmitSuccess(value);
    },
    resetSelection: () => choose(restored),
  };
}
