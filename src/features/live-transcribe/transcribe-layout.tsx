import { useLingui } from "@lingui/react/macro";
import { CloseButton } from "#/src/design-system/close-button";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { formSheet, Stack } from "#/src/design-system/stack";
import { useTheme } from "#/src/design-system/theme";
import { shareText } from "#/src/foundation/sharing";
import {
  LiveTranscribeSessionStoreProvider,
  useLiveTranscribeSessionStore,
  useLiveTranscribeSessionStoreContext,
} from "./session/session-provider";
import { LiveTranscribeShakeToClearController } from "./shake/shake-to-clear";
import { formatTranscriptAsPlainText, hasShareableContent } from "./share-transcript";

interface ShareButtonProps {
  onPress: () => void;
  accessibilityLabel: string;
  accessibilityHint: string;
}

const ShareButton = ({ onPress, accessibilityLabel, accessibilityHint }: ShareButtonProps) => (
  <IconButton
    variant="grey"
    aria-label={accessibilityLabel}
    accessibilityHint={accessibilityHint}
    onPress={onPress}
  >
    <MavuIcon name="share" size={32} className="text-icon-neutral-weak" />
  </IconButton>
);

const renderCloseButton = () => <CloseButton variant="grey" />;

function TranscribeLayoutContent() {
  const { t } = useLingui();
  const { colorScheme, tokens } = useTheme();
  const { background } = tokens.colors;
  const session = useLiveTranscribeSessionStoreContext();
  const isShareable = useLiveTranscribeSessionStore(({ transcription }) =>
    hasShareableContent(transcription),
  );

  const share = async () => {
    const text = formatTranscriptAsPlainText(session.getState().transcription, { speakerLabel: t`Speaker:` });
    if (text)
      await shareText({ text, subject: t`Live Transcribe Transcript`, context: "live-transcribe-active" });
  };

  const page = { backgroundColor: background.beige.weaker };
  const sheet = {
    sheetAllowedDetents: "fitToContents",
    sheetCornerRadius: tokens.radius["3xl"],
    sheetGrabberVisible: true,
    sheetResizeAnimationEnabled: false,
  } as const;

  return (
    <>
      <LiveTranscribeShakeToClearController />
      <Stack>
        <Stack.Screen
          name="index"
          options={{
            title: "",
            headerTitleAlign: "center",
            headerLargeTitleEnabled: false,
            headerShadowVisible: false,
            headerBackVisible: false,
            headerStyle: page,
            contentStyle: page,
            headerLeft: () =>
              isShareable ? (
                <ShareButton
                  accessibilityLabel={t`Share`}
                  accessibilityHint={t`Opens the share sheet with the transcript`}
                  onPress={() => void share()}
                />
              ) : null,
            headerRight: renderCloseButton,
          }}
        />
        <Stack.Screen
          name="input-drawer"
          options={formSheet({
            ...sheet,
            title: t`Type`,
            sheetExpandsWhenScrolledToEdge: false,
            contentStyle: {
              backgroundColor: colorScheme === "dark" ? background.beige.weak : background.beige.weakest,
            },
          })}
        />
        <Stack.Screen
          name="settings"
          options={formSheet({
            ...sheet,
            title: t`Style Settings`,
            contentStyle: { backgroundColor: background.neutral.stronger },
          })}
        />
      </Stack>
    </>
  );
}

export const TranscribeLayout = () => (
  <LiveTranscribeSessionStoreProvider>
    <TranscribeLayoutContent />
  </LiveTranscribeSessionStoreProvider>
);
