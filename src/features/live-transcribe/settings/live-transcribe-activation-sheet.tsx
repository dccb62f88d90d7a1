import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { BottomSheetContentView } from "#/src/design-system/bottom-sheet-content";
import { Button } from "#/src/design-system/button";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Text } from "#/src/design-system/text";
import { useLiveTranscribeActivationController } from "../activation";

const TEST_ID = "settings.live-transcribe.activate-sheet";

export function LiveTranscribeActivationSheet() {
  const { t } = useLingui();
  const { handleAllowAccessPress, handleDismissActivationRoute } = useLiveTranscribeActivationController();
  return (
    <BottomSheetContentView testID={TEST_ID} androidPadding={16} className="w-full px-6 pt-4">
      <IconButton
        variant="grey"
        size="md"
        aria-label={t`Close`}
        accessibilityHint={t`Closes this sheet`}
        testID={`${TEST_ID}.close`}
        hitSlop={2}
        onPress={handleDismissActivationRoute}
        className="absolute right-4 top-4 z-10 size-10 shadow-light"
      >
        <MavuIcon name="x" size={20} className="text-icon-neutral-stronger" />
      </IconButton>
      <View className="mt-12 items-center gap-2">
        <Text
          variant="body1High"
          role="heading"
          testID={`${TEST_ID}.title`}
          className="text-center text-neutral-strongest"
        >
          {t`Activate Live Transcribe?`}
        </Text>
        <Text testID={`${TEST_ID}.body`} className="text-center text-neutral-strong">
          {t`You need to update your app permissions before you can start using Live Transcribe.`}
        </Text>
      </View>
      <Button
        size="lg"
        className="mt-6"
        accessibilityHint={t`Requests contact access so you can activate Live Transcribe`}
        testID={`${TEST_ID}.allow-access`}
        onPress={() => void handleAllowAccessPress()}
      >
        <Text variant="body2High" className="text-center">{t`Tap here to allow access`}</Text>
      </Button>
    </BottomSheetContentView>
  );
}
