import { useLingui } from "@lingui/react/macro";
import { SettingsSelectionScreen } from "../../kit";
import { useSend, useSnapshot } from "../../machine/flow";
import type { RelayVoice } from "../../machine/types";
import { useOnboardingSettingsMutation } from "../../saves/settings-mutation";
import { getVoiceGenderSetting } from "../../saves/settings-patch";
import { useSettingsSelectionController } from "../../saves/settings-selection";

export function VoiceScreen() {
  const { t } = useLingui();
  const submit = useSend("SUBMIT.voice");
  const { mutateAsync } = useOnboardingSettingsMutation();
  const controller = useSettingsSelectionController<RelayVoice>({
    restored: useSnapshot(({ context }) => context.voice),
    onSubmit: (choice) => mutateAsync({ body: { voice_gender: getVoiceGenderSetting(choice) } }),
    onSubmitSuccess: (choice) => submit({ choice }),
    errorCategory: "settings",
    logLabel: "voice",
  });
  const option = (value: RelayVoice, label: string) => ({
    value,
    label,
    size: "compact" as const,
    accessibilityHint: t`Selects this voice option.`,
  });
  return (
    <SettingsSelectionScreen
      {...controller}
      title={t`Choose your voice`}
      subtitle={t`The voice will speak for you on calls. You can always change it later.`}
      testID="onboarding.voice"
      options={[
        option("feminine", t`Female voice`),
        option("masculine", t`Male voice`),
        option("neutral", t`Gender neutral voice`),
      ]}
    />
  );
}
