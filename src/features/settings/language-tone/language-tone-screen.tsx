import { useLingui } from "@lingui/react/macro";
import { useRouter } from "expo-router";
import { useState } from "react";
import { CommunicationPreference, VoiceGender } from "#/src/api/enums";
import { useChangeDictionary, useSettings } from "#/src/api/queries/settings";
import { SettingsSection } from "#/src/design-system/settings-rows";
import { findCallLanguageLabel } from "#/src/features/calls";
import { KeyboardAwareScrollView } from "#/src/platform/keyboard";
import { ActionRow } from "../rows";
import { PersonalDictionarySection } from "./personal-dictionary-section";
import { VOICE_TONES } from "./voice-tones";

function useLanguageToneController() {
  const { t } = useLingui();
  const router = useRouter();
  const { mutate: changeDictionary } = useChangeDictionary();
  const [dictionaryInput, setDictionaryInput] = useState("");
  const settings = useSettings((all) => ({
    language: all.speech_to_text,
    voice: all.voice_gender,
    preference: all.communication_preference,
    words: all.personal_dictionary ?? [],
  })).data;
  const known = settings?.words ?? [];

  const usualVoice =
    settings?.preference === CommunicationPreference.SPEAKING ? VoiceGender.NEUTRAL : VoiceGender.FEMININE;
  const voice = VOICE_TONES.find(({ value }) => value === (settings?.voice || usualVoice));

  return {
    selectedLanguage: findCallLanguageLabel(settings?.language ?? "") ?? "",
    selectedVoiceTone: voice ? t(voice.label) : "",
    dictionaryInput,
    setDictionaryInput,
    dictionaryWords: settings?.words,
    handleLanguagePress: () => router.navigate("/settings/language"),
    handleVoiceTonePress: () => router.navigate("/settings/tone"),
    handleChangeWords: (words: string[]) =>
      changeDictionary({
        added: words.filter((word) => !known.includes(word)),
        removed: known.filter((word) => !words.includes(word)),
      }),
  };
}

function LanguageSection({ selectedLanguage, onPress }: { selectedLanguage: string; onPress: () => void }) {
  const { t } = useLingui();
  return (
    <SettingsSection
      title={t`Language`}
      footer={t`Phone calls will be transcribed in the selected language. This will also be the language when you select to communicate with keyboard.`}
    >
      <ActionRow
        title={selectedLanguage}
        testID="language-tone-language"
        showSeparator={false}
        hasChevron
        onPress={onPress}
      />
    </SettingsSection>
  );
}

function VoiceToneSection({
  selectedVoiceTone,
  onPress,
}: {
  selectedVoiceTone: string;
  onPress: () => void;
}) {
  const { t } = useLingui();
  return (
    <SettingsSection
      title={t`Voice Tone`}
      footer={t`When using the keyboard to communicate, this will be the tone of Mavu's artificial voice.`}
    >
      <ActionRow
        title={selectedVoiceTone}
        testID="language-tone-voice"
        showSeparator={false}
        hasChevron
        onPress={onPress}
      />
    </SettingsSection>
  );
}

export function LanguageToneScreen() {
  const ctrl = useLanguageToneController();
  return (
    <KeyboardAwareScrollView
      bottomOffset={24}
      keyboardShouldPersistTaps="handled"
      className="flex-1 bg-neutral-strongest"
      contentContainerClassName="gap-6 px-4 pt-2 pb-8"
    >
      <LanguageSection selectedLanguage={ctrl.selectedLanguage} onPress={ctrl.handleLanguagePress} />
      <VoiceToneSection selectedVoiceTone={ctrl.selectedVoiceTone} onPress={ctrl.handleVoiceTonePress} />
      <PersonalDictionarySection
        input={ctrl.dictionaryInput}
        onInputChange={ctrl.setDictionaryInput}
        words={ctrl.dictionaryWords}
        onChangeWords={ctrl.handleChangeWords}
      />
    </KeyboardAwareScrollView>
  );
}
