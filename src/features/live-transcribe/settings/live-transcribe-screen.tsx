import { useLingui } from "@lingui/react/macro";
import { useRouter } from "expo-router";
import { View } from "react-native";
import { SettingsRow, SettingsScrollView, SettingsSection } from "#/src/design-system/settings-rows";
import { Text } from "#/src/design-system/text";
import { getNativeTabsBottomInset } from "#/src/foundation/insets";
import { getInitialInsets, useInsets } from "#/src/platform/window";
import { liveTranscribeSettingsActions, useLiveTranscribeSettingsStore } from "../settings-store";
import { CustomizeButtonSection } from "./customize-button-section";

function useLiveTranscribeController() {
  const router = useRouter();
  const { buttonDisplay, buttonPosition } = useLiveTranscribeSettingsStore();
  const { setButtonDisplay, setButtonPosition } = liveTranscribeSettingsActions;
  return {
    buttonDisplay,
    buttonPosition,
    setButtonDisplay,
    setButtonPosition,
    handleTranscriptsHistoryPress: () =>
      router.navigate({
        pathname: "/settings/transcripts",
        params: { mode: "live-only", tab: "live" },
      }),
  };
}

export function LiveTranscribeScreen() {
  const { t } = useLingui();
  const controller = useLiveTranscribeController();
  const paddingBottom =
    16 +
    getNativeTabsBottomInset({
      fallbackBottomInset: getInitialInsets()?.bottom,
      liveBottomInset: useInsets().bottom,
    });
  return (
    <SettingsScrollView contentContainerStyle={{ flexGrow: 1, padding: 16, paddingTop: 8, paddingBottom }}>
      <View className="gap-6">
        <SettingsSection>
          <SettingsRow.Link
            href={"/live-transcribe"}
            showSeparator={false}
            hasIcon
            testID="live-transcribe-settings-launch"
          >
            <SettingsRow.Icon name="lt-mic" className="size-5" />
            <SettingsRow.Content>
              <SettingsRow.Title>{t`Launch Live Transcribe`}</SettingsRow.Title>
            </SettingsRow.Content>
            <SettingsRow.Chevron />
          </SettingsRow.Link>
        </SettingsSection>
        <SettingsSection>
          <SettingsRow.Root
            showSeparator={false}
            testID="live-transcribe-settings-transcripts-history"
            onPress={controller.handleTranscriptsHistoryPress}
          >
            <SettingsRow.Content>
              <SettingsRow.Title>{t`Transcripts History`}</SettingsRow.Title>
            </SettingsRow.Content>
            <SettingsRow.Chevron />
          </SettingsRow.Root>
        </SettingsSection>
        <CustomizeButtonSection
          display={controller.buttonDisplay}
          onDisplayChange={controller.setButtonDisplay}
          position={controller.buttonPosition}
          onPositionChange={controller.setButtonPosition}
        />
      </View>
      <View className="grow justify-end pt-8">
        <Text variant="footnoteHigh" maxFontSize={16} className="text-center text-neutral-weak">
          {t`Live Transcribe is not reimbursable by the FCC. We provide it as a free service for our community ♥`}
        </Text>
      </View>
    </SettingsScrollView>
  );
}
