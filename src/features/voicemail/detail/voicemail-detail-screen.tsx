import { Trans, useLingui } from "@lingui/react/macro";
import { Stack } from "expo-router";
import { ScrollView, View } from "react-native";
import { useAccessibilityAutoFocus } from "#/src/design-system/focus";
import { HeaderTitleText } from "#/src/design-system/header";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { LiveRegion } from "#/src/design-system/live-region";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { ScreenFooter } from "#/src/design-system/toast/screen-footer";
import { formatDuration } from "#/src/foundation/times/format-duration";
import { useFontScale, useWindowSize } from "#/src/platform/window";
import { VoicemailActionBar } from "./action-bar";
import { VoicemailProgressSlider } from "./progress-slider";
import { VoicemailRateTranscription } from "./rate-transcription";
import { TranscriptionSection } from "./transcription-section";
import { useVoicemailDetailController } from "./use-voicemail-detail-controller";
import { useVoicemailRateTranscription } from "./use-voicemail-rate-transcription";

type Controller = ReturnType<typeof useVoicemailDetailController>;

function CallerTitle({
  displayName,
  canOpenContactDetails,
  handleTitlePress,
}: Pick<Controller, "displayName" | "canOpenContactDetails" | "handleTitlePress">) {
  const { t } = useLingui();
  if (!canOpenContactDetails) return <HeaderTitleText>{displayName}</HeaderTitleText>;
  return (
    <Pressable
      role="button"
      accessibilityLabel={t`${displayName}, view details`}
      accessibilityHint={t`Opens caller information`}
      hitSlop={8}
      onPress={handleTitlePress}
      className="min-h-11 max-w-full flex-row items-center gap-1 px-2 active:opacity-60"
    >
      <HeaderTitleText>{displayName}</HeaderTitleText>
      <MavuIcon
        name="chevron-right"
        size={16}
        allowFontScaling={false}
        className="text-icon-neutral-strong"
      />
    </Pressable>
  );
}

function CallBackButton({ onPress }: { onPress: () => void }) {
  const { t } = useLingui();
  return (
    <IconButton
      variant="green"
      size="sm"
      accessibilityLabel={t`Call back`}
      accessibilityHint={t`Calls this number`}
      onPress={onPress}
    >
      <MavuIcon name="phone-filled" size={20} allowFontScaling={false} className="text-invert-strong" />
    </IconButton>
  );
}

const TimeLabel = ({ children, align }: { children: string; align: "left" | "right" }) => (
  <Text
    variant="footnoteHigh"
    aria-hidden
    importantForAccessibility="no"
    numberOfLines={1}
    adjustsFontSizeToFit
    maxFontSize={18}
    className="min-w-10 shrink-0 text-neutral-strong"
    style={{ fontVariant: ["tabular-nums"], textAlign: align }}
  >
    {children}
  </Text>
);

function PositionRow({
  currentTime,
  duration,
  playbackDisabled,
  handleSliderChange,
  handleSliderSlidingComplete,
}: Controller) {
  const { t } = useLingui();
  const remaining = Math.max(0, duration - currentTime);
  const currentTimeLabel = formatDuration(currentTime);
  const totalDurationLabel = formatDuration(duration);
  return (
    <View className="flex-row items-center gap-3">
      <TimeLabel align="left">{currentTimeLabel}</TimeLabel>
      <View className={playbackDisabled ? "pointer-events-none flex-1 opacity-50" : "flex-1"}>
        <VoicemailProgressSlider
          min={0}
          max={Math.max(duration, 1)}
          value={currentTime}
          onValueChange={handleSliderChange}
          onSlidingComplete={handleSliderSlidingComplete}
          aria-disabled={playbackDisabled}
          accessibilityLabel={t`Playback position, ${currentTimeLabel} of ${totalDurationLabel}`}
          accessibilityHint={t`Drag to seek through the voicemail`}
        />
      </View>
      <TimeLabel align="right">{remaining > 0 ? `-${formatDuration(remaining)}` : "0:00"}</TimeLabel>
    </View>
  );
}

const RecordingNotice = ({ onRetry }: { onRetry: () => void }) => (
  <LiveRegion className="mt-6 items-center gap-1">
    <Text variant="body2Normal" className="text-center text-neutral-strong">
      <Trans>Voicemail recording unavailable.</Trans>
    </Text>
    <Pressable role="button" onPress={onRetry} className="min-h-11 justify-center px-3 active:opacity-60">
      <Text variant="body2High" className="text-brand-strong">
        <Trans>Try again</Trans>
      </Text>
    </Pressable>
  </LiveRegion>
);

const WITHOUT_HEADER = { title: "", headerTitle: "", headerRight: undefined } as const;

function Placeholder({ hasFailed }: { hasFailed: boolean }) {
  return (
    <LiveRegion className="flex-1 items-center justify-center bg-beige-weakest p-6">
      <Stack.Screen options={WITHOUT_HEADER} />
      <Text variant="body1Normal" className="text-center text-neutral-strong">
        {hasFailed ? <Trans>Voicemail unavailable</Trans> : <Trans>Loading voicemail…</Trans>}
      </Text>
    </LiveRegion>
  );
}

/** The least height, at normal letter size, for the question about the transcription: it would cover the text. */
const ROOM_FOR_BAR = 500;

export function VoicemailDetailScreen() {
  const detail = useVoicemailDetailController();
  const { rateState, onRatePress, wasInitiallyRated } = useVoicemailRateTranscription(detail.id);
  const subtitle = useAccessibilityAutoFocus();
  const hasRoomForBar = useWindowSize().height / useFontScale() >= ROOM_FOR_BAR;
  if (!detail.voicemail) return <Placeholder hasFailed={detail.hasInitialError} />;

  const { displayName, canOpenContactDetails, handleTitlePress, handleCallPress } = detail;
  const hasText = detail.transcriptionStatus === "success" && Boolean(detail.transcriptionText);
  const rating =
    hasText && !detail.isRecordingUnavailable && wasInitiallyRated === false ? (
      <VoicemailRateTranscription rateState={rateState} onRatePress={onRatePress} />
    ) : null;
  return (
    <View className="flex-1 bg-beige-weakest">
      <Stack.Screen
        options={{
          title: displayName,
          headerTitle: () => <CallerTitle {...{ displayName, canOpenContactDetails, handleTitlePress }} />,
          headerRight: () => <CallBackButton onPress={handleCallPress} />,
        }}
      />
      <ScrollView
        showsVerticalScrollIndicator={false}
        contentContainerClassName="px-5 pt-3"
        contentContainerStyle={{ paddingBottom: rating && hasRoomForBar ? 108 : 40 }}
      >
        <View ref={subtitle} accessible accessibilityRole="header" className="mb-4">
          <Text variant="footnoteNormal" className="text-center text-neutral-strong">
            {detail.subtitle}
          </Text>
        </View>
        <PositionRow {...detail} />
        <View className="mt-4">
          <VoicemailActionBar
            playbackState={detail.playbackState}
            playbackSpeed={detail.playbackSpeed}
            speakerOn={detail.speakerOn}
            disabled={detail.playbackDisabled}
            playPauseDisabled={detail.playPauseDisabled}
            canShare={hasText}
            onPlayPress={detail.handlePlayPress}
            onPausePress={detail.handlePausePress}
            onSpeedPress={detail.handleSpeedPress}
            onSpeakerPress={detail.handleSpeakerPress}
            onDeletePress={detail.handleDeletePress}
            onSharePress={detail.handleSharePress}
          />
        </View>
        {detail.isRecordingUnavailable ? <RecordingNotice onRetry={detail.handleRetryRecording} /> : null}
        <TranscriptionSection
          status={detail.transcriptionStatus}
          text={detail.transcriptionText}
          onRetry={detail.handleRetry}
          onContactSupport={detail.handleContactSupport}
        />
        {rating && !hasRoomForBar ? <View className="pt-6">{rating}</View> : null}
      </ScrollView>
      {rating && hasRoomForBar ? (
        <ScreenFooter gapBelow={24} pointerEvents="box-none" className="absolute inset-x-4 bottom-6">
          {rating}
        </ScreenFooter>
      ) : null}
    </View>
  );
}
