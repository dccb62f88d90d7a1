import { useRef, useState } from "react";
import { logger } from "#/src/foundation/logger";
import { getOnboardingApiErrorMessage, type OnboardingErrorCategory } from "./error-message";

interface SettingsSelectionOptions<Value> {
  /** The answer given earlier. */
  restored: Value | null | undefined;
  onSubmit: (value: Value) => Promise<unknown>;
  /** Moves on to the next step; it doesn't wait for the save. */
  onSubmitSuccess: (value: Value) => void;
  errorCategory: OnboardingErrorCategory;
  logLabel: string;
}

/** A question with one answer: a tap takes it, goes on and saves it in the background. */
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
      // The next step is on its way before the request starts.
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
    /** The card looks chosen while the finger is still down. */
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
