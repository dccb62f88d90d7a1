import { t } from "@lingui/core/macro";
import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { OnboardingScreen } from "../../kit";
import { useSend, useSnapshot } from "../../machine/flow";
import { TextEntry, useTextSave } from "../text-entry";

const validateName = (name: string): string | undefined =>
  /\S\s+\S/.test(name) ? undefined : t`Enter your full legal name as it appears on your ID.`;

export function NameCaptureScreen() {
  const { t } = useLingui();
  const known = useSnapshot(({ context }) => context.nameDraft || context.name);
  const [text, setText] = useState(known);
  const { entry, clearErrors, save } = useTextSave("name", validateName);
  const sendDraft = useSend("UPDATE.name");
  const sendName = useSend("SUBMIT.name");
  const name = text.trim();

  return (
    <OnboardingScreen.Form
      title={t`What's your full name?`}
      subtitle={t`As stated on your official ID`}
      testID="onboarding.name-capture"
    >
      <TextEntry
        {...entry}
        value={text}
        onChangeText={(value) => {
          setText(value);
          sendDraft({ value });
          clearErrors();
        }}
        onSubmit={() => save(name, { name }, () => sendName({ name }))}
        autoCapitalize="words"
        autoComplete="name"
        textContentType="name"
        autoCorrect={false}
        spellCheck={false}
        placeholder={t`Enter your full name`}
        accessibilityLabel={t`Name`}
        accessibilityHint={t`Enter your full name`}
        testID="onboarding.name-capture"
      />
    </OnboardingScreen.Form>
  );
}
