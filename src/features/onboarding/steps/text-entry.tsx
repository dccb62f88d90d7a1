import { useLingui } from "@lingui/react/macro";
import { useRef, useState } from "react";
import type { TextInput } from "react-native";
import type { InputTextProps } from "#/src/design-system/input";
import {
  OnboardingFieldFeedback,
  OnboardingInput,
  OnboardingScreen,
  useOnboardingDeferredInputFocus,
  useOnboardingErrorReplay,
} from "../kit";
import type { OnboardingErrorCategory } from "../saves/error-message";
import { useOnboardingSubmit } from "../saves/submit";
import { useOnboardingUserMutation } from "./user-mutation";

interface TextEntryProps extends Omit<InputTextProps, "ref" | "onSubmitEditing" | "testID"> {
  /** The start of the test ids of all parts. */
  testID: string;
  error?: string;
  /** A new number plays the feedback again for an unchanged error. */
  replayKey: number;
  isSaving: boolean;
  onSubmit: () => void;
}

/** The only field of a step, with its error and the button to the next step. */
export function TextEntry({ testID, error, replayKey, isSaving, onSubmit, ...field }: TextEntryProps) {
  const { t } = useLingui();
  const ref = useRef<TextInput>(null);
  useOnboardingDeferredInputFocus(ref);
  return (
    <>
      <OnboardingScreen.InputAnchor>
        <OnboardingFieldFeedback
          error={error}
          replayKey={replayKey}
          errorClassName="pt-3"
          errorTestID={`${testID}.error`}
        >
          <OnboardingInput state={error ? "error" : undefined} testID={`${testID}.input.container`}>
            <OnboardingInput.Text
              {...field}
              ref={ref}
              onSubmitEditing={onSubmit}
              testID={`${testID}.input`}
            />
          </OnboardingInput>
        </OnboardingFieldFeedback>
      </OnboardingScreen.InputAnchor>
      <OnboardingScreen.PrimaryCta
        disabled={isSaving}
        loading={isSaving}
        onPress={onSubmit}
        testID={`${testID}.continue`}
      >
        {t`Continue`}
      </OnboardingScreen.PrimaryCta>
    </>
  );
}

/** Saves a text after checking it. `entry` are the props for the step's `TextEntry`. */
export function useTextSave(
  category: OnboardingErrorCategory,
  /** Returns the error to show, or undefined for a valid text. */
  check: (text: string) => string | undefined,
) {
  const { mutateAsync } = useOnboardingUserMutation();
  const { run, isPending, submitError, clearError } = useOnboardingSubmit({
    mutateAsync,
    errorCategory: category,
    logLabel: category,
  });
  const [localError, setLocalError] = useState<string>();
  const { replayKey, replayErrorFeedback } = useOnboardingErrorReplay();

  return {
    entry: { error: submitError ?? localError, replayKey, isSaving: isPending },
    clearErrors: () => {
      clearError();
      setLocalError(undefined);
    },
    save: (text: string, body: Parameters<typeof mutateAsync>[0]["body"], onSaved: () => void) => {
      const invalid = check(text);
      if (!invalid) return void run(onSaved, { body });
      setLocalError(invalid);
      replayErrorFeedback();
    },
  };
}
