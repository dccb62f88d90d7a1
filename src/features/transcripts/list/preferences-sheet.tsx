import { Trans, useLingui } from "@lingui/react/macro";
import { useRef } from "react";
import { ScrollView, View } from "react-native";
import { Icon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { ModalBottomSheet, type ModalBottomSheetHandle } from "#/src/design-system/modal-bottom-sheet";
import { SettingsRow, SettingsSection } from "#/src/design-system/settings-rows";
import { Switch } from "#/src/design-system/switch";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { useFontScale, useInsets, useWindowSize } from "#/src/platform/window";
import {
  transcriptPreferencesActions,
  useTranscriptPreferencesStore,
} from "#/src/services/transcripts/preferences-store";

const SHEET_HEIGHT = 540;
const SHEET_GROWTH = 160;
const SHEET_TOP_MARGIN = 16;

interface SheetSpace {
  fontScale: number;
  safeAreaTop: number;
  windowHeight: number;
}

/** The sheet grows with the font scale until it fills the window, and then scrolls. */
function getPreferencesSheetHeight({ fontScale, safeAreaTop, windowHeight }: SheetSpace): number {
  const scale = Math.min(Math.max(fontScale, 1), 2);
  const wanted = Math.round(SHEET_HEIGHT + (scale - 1) * SHEET_GROWTH);
  return Math.min(wanted, windowHeight - safeAreaTop - SHEET_TOP_MARGIN);
}

interface PreferenceToggleRowProps {
  label: string;
  value: boolean;
  onValueChange: (value: boolean) => void;
  showSeparator?: boolean;
}

function PreferenceToggleRow({
  label,
  value,
  onValueChange,
  showSeparator = false,
}: PreferenceToggleRowProps) {
  const { t } = useLingui();
  return (
    <SettingsRow.Root showSeparator={showSeparator}>
      <SettingsRow.Content>
        <SettingsRow.Title>{label}</SettingsRow.Title>
      </SettingsRow.Content>
      <Switch
        value={value}
        onValueChange={onValueChange}
        accessibilityLabel={label}
        accessibilityHint={value ? t`Double tap to turn off` : t`Double tap to turn on`}
      />
    </SettingsRow.Root>
  );
}

function DeleteTranscriptsAction({ onPress }: { onPress: () => void }) {
  const { t } = useLingui();
  return (
    <SettingsSection footer={t`This will permanently delete call and live conversation transcripts.`}>
      <SettingsRow.Root showSeparator={false} onPress={onPress}>
        <SettingsRow.Content>
          <SettingsRow.Title className="text-danger-stronger">
            <Trans>Delete All Saved Transcripts</Trans>
          </SettingsRow.Title>
        </SettingsRow.Content>
      </SettingsRow.Root>
    </SettingsSection>
  );
}

interface PreferencesContentProps {
  onDismiss: () => void;
  onDeleteAllSavedTranscripts: () => void;
}

function TranscriptsPreferencesContent({ onDismiss, onDeleteAllSavedTranscripts }: PreferencesContentProps) {
  const { t } = useLingui();
  const { saveCallTranscripts, saveLiveTranscripts } = useTranscriptPreferencesStore();
  return (
    <>
      <View className="min-h-12 flex-row items-center px-4 pt-3">
        <View className="size-9" />
        <Text
          role="heading"
          variant="ppmoriBody1High"
          maxFontSize={20}
          className="flex-1 text-center text-neutral-strongest"
        >
          <Trans>Preferences</Trans>
        </Text>
        <IconButton
          variant="grey"
          size="sm"
          aria-label={t`Close`}
          accessibilityHint={t`Dismiss preferences`}
          onPress={onDismiss}
        >
          <Icon name="x" allowFontScaling={false} />
        </IconButton>
      </View>
      <ScrollView alwaysBounceVertical={false} contentContainerClassName="gap-8 px-4 pt-7 pb-8">
        <SettingsSection
          title={t`Auto-save transcripts`}
          titleProps={{ variant: "body2High" }}
          footer={t`Automatically save Mavu call transcripts.`}
        >
          <PreferenceToggleRow
            label={t`Call transcripts`}
            value={saveCallTranscripts}
            onValueChange={transcriptPreferencesActions.setSaveCallTranscripts}
          />
        </SettingsSection>
        <SettingsSection footer={t`Automatically save Mavu Live Transcripts.`}>
          <PreferenceToggleRow
            label={t`Live transcripts`}
            value={saveLiveTranscripts}
            onValueChange={transcriptPreferencesActions.setSaveLiveTranscripts}
          />
        </SettingsSection>
        <DeleteTranscriptsAction onPress={onDeleteAllSavedTranscripts} />
      </ScrollView>
    </>
  );
}

interface TranscriptsPreferencesSheetProps {
  visible: boolean;
  onVisibleChange: (visible: boolean) => void;
  onDeleteAllSavedTranscripts: () => void;
}

export function TranscriptsPreferencesSheet({
  visible,
  onVisibleChange,
  onDeleteAllSavedTranscripts,
}: TranscriptsPreferencesSheetProps) {
  const sheet = useRef<ModalBottomSheetHandle>(null);
  const { colors } = useTheme().tokens;
  const fontScale = useFontScale();
  const safeAreaTop = useInsets().top;
  const windowHeight = useWindowSize().height;
  if (!visible) return null;

  const close = async () => {
    await sheet.current?.hide();
    onVisibleChange(false);
  };
  return (
    <ModalBottomSheet
      ref={sheet}
      dragHandle={false}
      gesturesEnabled={false}
      skipPartiallyExpanded
      dismissOnBackPress={false}
      dismissOnOutsidePress={false}
      containerColor={colors.miscellaneous.sheet.background.neutral}
      contentHeight={getPreferencesSheetHeight({ fontScale, safeAreaTop, windowHeight })}
      onDismissRequest={() => onVisibleChange(false)}
    >
      <TranscriptsPreferencesContent
        onDismiss={() => void close()}
        // Asked only once the sheet no longer lies over the question.
        onDeleteAllSavedTranscripts={() => void close().then(onDeleteAllSavedTranscripts)}
      />
    </ModalBottomSheet>
  );
}
