import { useLingui } from "@lingui/react/macro";
import { useRef, useState } from "react";
import type { TextInput } from "react-native";
import {
  OnboardingFieldFeedback,
  OnboardingInput,
  OnboardingScreen,
  useOnboardingDeferredInputFocus,
  useOnboardingErrorReplay,
} from "../../kit";
import { useSend, useSnapshot } from "../../machine/flow";
import { useOnboardingSubmit } from "../../saves/submit";
import { useOnboardingUserMutation } from "../user-mutation";

const hasTwoWords = (name: string): boolean => /\S\s+\S/.test(name);

export function NameCaptureScreen() {
  const { t } = useLingui();
  const known = useSnapshot(({ context }) => context.nameDraft || context.name);
  const [text, setText] = useState(known);
  const [localError, setLocalError] = useState<string>();
  const { mutateAsync } = useOnboardingUserMutation();
  const { run, isPending, submitError, clearError } = useOnboardingSubmit({
    mutateAsync,
    errorCategory: "name",
    logLabel: "name",
  });
  const { replayKey, replayErrorFeedback } = useOnboardingErrorReplay();
  const sendDraft = useSend("UPDATE.name");
  const sendName = useSend("SUBMIT.name");
  const field = useRef<TextInput>(null);
  useOnboardingDeferredInputFocus(field);
  const error = submitError ?? localError;

  const handleChange = (value: string) => {
    setText(value);
    sendDraft({ value });
    clearError();
    setLocalError(undefined);
  };

  const submit = () => {
    const name = text.trim();
    if (hasTwoWords(name)) return void run(() => sendName({ name }), { body: { name } });
    setLocalError(t`Enter your full legal name as it appears on your ID.`);
    replayErrorFeedback();
  };

  return (
    <OnboardingScreen.Form
      title={t`What's your full name?`}
      subtitle={t`As stated on your official ID`}
      testID="onboarding.name-capture"
    >
      <OnboardingScreen.InputAnchor>
        <OnboardingFieldFeedback
          error={error}
          replayKey={replayKey}
          errorClassName="pt-3"
          errorTestID="onboarding.name-capture.error"
        >
          <OnboardingInput state={error ? "error" : undefined}>
            <OnboardingInput.Text
              ref={field}
              value={text}
              onChangeText={handleChange}
              onSubmitEditing={submit}
              autoCapitalize="words"
              autoComplete="name"
              textContentType="name"
              autoCorrect={false}
              spellCheck={false}
              placeholder={t`Enter your full name`}
              accessibilityLabel={t`Name`}
              accessibilityHint={t`Enter your full name`}
              testID="onboarding.name-capture.input"
            />
          </OnboardingInput>
        </OnboardingFieldFeedback>
      </OnboardingScreen.InputAnchor>
      <OnboardingScreen.PrimaryCta
        disabled={isPending}
        loading={isPending}
        onPress={submit}
        testID="onboarding.name-capture.continue"
      >
        {t`Continue`}
      </OnboardingScreen.PrimaryCta>
    </OnboardingScreen.Form>
  );
}
