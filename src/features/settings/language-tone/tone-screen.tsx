import { useLingui } from "@lingui/react/macro";
import { CommunicationPreference, VoiceGender } from "#/src/api/enums";
import { usePatchSettings, useSettings } from "#/src/api/queries/settings";
import { SettingsSection } from "#/src/design-system/settings-rows";
import { ChoiceRows, SettingsPage } from "../rows";
import { VOICE_TONES } from "./voice-tones";

function useToneController() {
  const { mutate: patchSettings } = usePatchSettings();
  const selected = useSettings(({ voice_gender, communication_preference }) => {
    if (voice_gender) return voice_gender;
    return communication_preference === CommunicationPreference.SPEAKING ? VoiceGender.NEUTRAL : null;
  }).data;
  return {
    selected: selected ?? undefined,
    handleSelect: (value: VoiceGender) => patchSettings({ body: { voice_gender: value } }),
  };
}

interface ToneSelectionSectionProps {
  selected?: VoiceGender;
  onSelect: (value: VoiceGender) => void;
}

function ToneSelectionSection(props: ToneSelectionSectionProps) {
  const { t } = useLingui();
  return (
    <SettingsSection
      title={t`Select Tone`}
      footer={t`When using the keyboard to communicate, this will be the tone of Mavu's artificial voice.`}
    >
      <ChoiceRows
        {...props}
        testIDPrefix="tone"
        options={VOICE_TONES.map(({ value, label }) => ({ value, label: t(label) }))}
      />
    </SettingsSection>
  );
}

export function ToneScreen() {
  const { selected, handleSelect } = useToneController();
  return (
    <SettingsPage>
      <ToneSelectionSection selected={selected} onSelect={handleSelect} />
    </SettingsPage>
  );
}
