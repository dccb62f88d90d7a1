import { useLingui } from "@lingui/react/macro";
import { CommunicationPreference } from "#/src/api/enums";
import { SettingsSection } from "#/src/design-system/settings-rows";
import { PIP_CAPTIONS_FEATURE_ENABLED } from "#/src/features/calls";
import { ActionRow, ChoiceRows, NavigationRow, SettingsPage, SwitchRow } from "../rows";
import { useCallPreferencesController } from "./use-call-preferences-controller";

function LanguageToneSection({ onLanguageAndTone }: { onLanguageAndTone: () => void }) {
  const { t } = useLingui();
  return (
    <SettingsSection>
      <ActionRow
        title={t`Language & Tone`}
        testID="call-pref-language-tone"
        showSeparator={false}
        hasChevron
        onPress={onLanguageAndTone}
      />
      <NavigationRow
        title={t`Quick Replies`}
        testID="call-pref-quick-replies"
        href={"/settings/quick-replies"}
      />
    </SettingsSection>
  );
}

interface CommunicationPreferencesSectionProps {
  selected?: CommunicationPreference;
  disabled: boolean;
  onSelect: (preference: CommunicationPreference) => void;
}

function CommunicationPreferencesSection(props: CommunicationPreferencesSectionProps) {
  const { t } = useLingui();
  return (
    <SettingsSection
      title={t`Communication Preferences`}
      footer={t`Control whether you prefer to communicate by speaking or by typing`}
    >
      <ChoiceRows
        {...props}
        testIDPrefix="call-pref-comm"
        options={[
          { value: CommunicationPreference.SPEAKING, label: t`Use my voice to speak` },
          { value: CommunicationPreference.TYPING, label: t`Use my device's keyboard to speak` },
        ]}
      />
    </SettingsSection>
  );
}

function OtherPreferencesSection({ ctrl }: { ctrl: ReturnType<typeof useCallPreferencesController> }) {
  const { t } = useLingui();
  return (
    <SettingsSection title={t`Other Preferences`}>
      <SwitchRow
        title={t`Send on “Return” ⏎`}
        testID="call-pref-send-on-return"
        showSeparator={false}
        accessibilityLabel={t`Send on Return`}
        accessibilityHint={t`Pressing Return sends the typed message`}
        value={ctrl.sendOnReturn}
        onValueChange={ctrl.setSendOnReturn}
      />
      <SwitchRow
        title={t`Hide Bad Language`}
        testID="call-pref-hide-bad-language"
        accessibilityLabel={t`Hide bad language`}
        accessibilityHint={t`Filters profanity from transcripts`}
        value={ctrl.hideBadLanguage}
        onValueChange={ctrl.setHideBadLanguage}
      />
      <SwitchRow
        title={t`Block Spam Calls`}
        testID="call-pref-block-spam"
        accessibilityLabel={t`Block spam calls`}
        accessibilityHint={t`Automatically blocks suspected spam callers`}
        value={ctrl.blockSpamCalls}
        onValueChange={ctrl.setBlockSpamCalls}
      />
      <SwitchRow
        title={t`Caption my speech`}
        testID="call-pref-caption-speech"
        accessibilityHint={t`Shows a caption of what you say during calls`}
        value={ctrl.captionMySpeech}
        onValueChange={ctrl.setCaptionMySpeech}
      />
      {PIP_CAPTIONS_FEATURE_ENABLED ? (
        <SwitchRow
          title={t`Captions in Picture-in-Picture`}
          testID="call-pref-pip-captions"
          accessibilityHint={t`Keep reading live captions when you leave the call screen`}
          value={ctrl.pipCaptionsEnabled}
          onValueChange={ctrl.setPipCaptionsEnabled}
        />
      ) : null}
    </SettingsSection>
  );
}

export function CallPreferencesScreen() {
  const ctrl = useCallPreferencesController();
  return (
    <SettingsPage>
      <LanguageToneSection onLanguageAndTone={ctrl.handleLanguageAndTone} />
      <CommunicationPreferencesSection
        selected={ctrl.communicationPreference}
        disabled={!ctrl.canChangeCommunicationPreference}
        onSelect={ctrl.handleCommunicationPreferenceChange}
      />
      <OtherPreferencesSection ctrl={ctrl} />
    </SettingsPage>
  );
}
