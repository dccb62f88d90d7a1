import { Trans, useLingui } from "@lingui/react/macro";
import { useRouter } from "expo-router";
import { View } from "react-native";
import darkClip from "#/assets/videos/microphone_permission_android_dark.webm";
import lightClip from "#/assets/videos/microphone_permission_android_light.webm";
import { BottomSheetContentView } from "#/src/design-system/bottom-sheet-content";
import { Button } from "#/src/design-system/button";
import { Icon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { PermissionSettingsVideo } from "#/src/design-system/permission-settings-video";
import { Text } from "#/src/design-system/text";
import { MavuPermissions } from "#/src/platform/permissions";
import { useWindowSize } from "#/src/platform/window";
import { CallPreflightBlockerContext } from "../engine/types";

function MicrophonePermissionVideo() {
  const { t } = useLingui();
  return (
    <PermissionSettingsVideo
      light={lightClip}
      dark={darkClip}
      aspectRatio={1}
      contentFit="cover"
      accessibilityLabel={t`Microphone permission settings preview`}
      accessibilityHint={t`Shows how to allow microphone access in device settings`}
    />
  );
}

interface MicrophonePermissionSheetProps {
  context?: CallPreflightBlockerContext;
  /** Takes the place of going back. */
  onDismissRequest?: () => void;
}

/** Calls need the microphone: leads to the phone's settings, where the user can allow it. */
export function MicrophonePermissionSheet({ context, onDismissRequest }: MicrophonePermissionSheetProps) {
  const { t } = useLingui();
  const router = useRouter();
  const { height } = useWindowSize();
  return (
    <BottomSheetContentView className="gap-4 rounded-t-4xl bg-miscellaneous-sheet-background-base px-6 pt-3">
      <View className="h-11 flex-row justify-end">
        <IconButton
          variant="naked"
          hitSlop={10}
          accessibilityLabel={t`Close`}
          accessibilityHint={t`Closes this sheet`}
          onPress={onDismissRequest ?? (() => router.back())}
        >
          <Icon name="x" className="text-icon-neutral-strong" />
        </IconButton>
      </View>
      <Text
        role="heading"
        variant="ppmoriTitleHigh"
        maxFontSize={26}
        className="text-center text-neutral-strongest"
      >
        {context === CallPreflightBlockerContext.Incoming ? (
          <Trans>Allow Microphone permissions via settings to accept a call</Trans>
        ) : (
          <Trans>Allow Microphone permissions via settings to place a call</Trans>
        )}
      </Text>
      {/* On a low screen the clip shrinks to leave room for the text and the button. */}
      <View className="w-full self-center" style={{ maxWidth: height * 0.4 }}>
        <MicrophonePermissionVideo />
      </View>
      <Button
        size="lg"
        accessibilityHint={t`Opens your device settings so you can allow microphone access`}
        onPress={() => void MavuPermissions.openSettings()}
      >
        <Text variant="body1High" maxFontSize={24}>
          <Trans>Open Settings</Trans>
        </Text>
      </Button>
    </BottomSheetContentView>
  );
}
