/*
 * Draws the toolbar of a voicemail: delete, speed, play or pause, speaker and share. It keeps no
 * state; what the buttons show comes from the props, and a press goes straight to the matching
 * callback. `disabled` covers speed and speaker, while the main button and sharing have conditions
 * of their own, and deleting stays possible throughout.
 */
import { useLingui } from "@lingui/react/macro";
import type { ReactNode } from "react";
import { View } from "react-native";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton, type IconButtonProps } from "#/src/design-system/icon-button";
import { Text } from "#/src/design-system/text";
import type { VoicemailPlaybackState } from "./playback-state";

const FILL = "bg-neutral-weak active:bg-neutral-weaker";
/**
 * Pressing does not change this fill, as it already is the pressed shade of `FILL`.
 */
const SELECTED_FILL = "bg-neutral-weaker active:bg-neutral-weaker";

interface VoicemailActionBarProps {
  playbackState: VoicemailPlaybackState;
  playbackSpeed: number;
  speakerOn: boolean;
  disabled: boolean;
  /**
   * Separate from `disabled`, because a message that is already playing must stay pausable when
   * its recording can't be started again.
   */
  playPauseDisabled: boolean;
  canShare: boolean;
  onPlayPress: () => void;
  onPausePress: () => void;
  onSpeedPress: () => void;
  onSpeakerPress: () => void;
  onDeletePress: () => void;
  onSharePress: () => void;
}

/**
 * The props are spread last, so that a button can replace the grey variant, as the delete button
 * does.
 */
const ActionButton = ({
  label,
  hint,
  className = FILL,
  children,
  ...props
}: Omit<IconButtonProps, "children"> & { label: string; hint: string; children: ReactNode }) => (
  <IconButton
    variant="grey"
    accessibilityLabel={label}
    accessibilityHint={hint}
    className={className}
    {...props}
  >
    {children}
  </IconButton>
);

/**
 * Builds all three pairs and picks the one for the state, so a new playback state needs an entry
 * here. The result is spread into the main button as its `label` and `hint`.
 */
function usePlayButtonTexts(state: VoicemailPlaybackState) {
  const { t } = useLingui();
  return {
    loading: { label: t`Loading voicemail`, hint: t`Voicemail audio is loading` },
    pause: { label: t`Pause voicemail`, hint: t`Pause audio playback` },
    play: { label: t`Play voicemail`, hint: t`Start audio playback` },
  }[state];
}

export function VoicemailActionBar({
  playbackState,
  playbackSpeed,
  speakerOn,
  disabled,
  playPauseDisabled,
  canShare,
  ...on
}: VoicemailActionBarProps) {
  const { t } = useLingui();
  // The state names the action on offer, so "pause" means that the audio is running. While
  // loading, the button keeps the play icon and handler. The icon turns weak only if the bar is
  // disabled and nothing plays.
  const isPlaying = playbackState === "pause";
  const speedLabel = `${playbackSpeed}x`;
  const isSpeedChanged = playbackSpeed !== 1;
  return (
    <View role="toolbar" className="flex-row items-center justify-center gap-3">
      <ActionButton
        variant="neutral"
        label={t`Delete voicemail`}
        hint={t`Permanently delete this voicemail`}
        onPress={on.onDeletePress}
      >
        <MavuIcon name="trash-2" className="text-icon-danger-strong" />
      </ActionButton>
      <ActionButton
        label={t`Playback speed ${speedLabel}`}
        hint={t`Cycle through playback speed options`}
        disabled={disabled}
        selected={isSpeedChanged}
        className={isSpeedChanged ? SELECTED_FILL : FILL}
        onPress={on.onSpeedPress}
      >
        <Text variant="subheadingHigh" maxFontSize={16} numberOfLines={1} className="text-neutral-strongest">
          {speedLabel}
        </Text>
      </ActionButton>
      <ActionButton
        {...usePlayButtonTexts(playbackState)}
        size="lg"
        disabled={playPauseDisabled}
        loading={playbackState === "loading"}
        onPress={isPlaying ? on.onPausePress : on.onPlayPress}
      >
        <MavuIcon
          name={isPlaying ? "pause" : "play"}
          size={32}
          className={disabled && !isPlaying ? "text-icon-neutral-weak" : "text-icon-brand-strong"}
        />
      </ActionButton>
      <ActionButton
        label={speakerOn ? t`Switch to earpiece` : t`Switch to speaker`}
        hint={t`Toggle between speaker and earpiece audio output`}
        disabled={disabled}
        onPress={on.onSpeakerPress}
      >
        <MavuIcon
          name="speaker"
          className={speakerOn ? "text-icon-brand-strong" : "text-icon-neutral-strongest"}
        />
      </ActionButton>
      <ActionButton
        label={t`Share voicemail`}
        hint={t`Share this voicemail recording`}
        disabled={!canShare}
        onPress={on.onSharePress}
      >
        <MavuIcon
          name="share"
          className={canShare ? "text-icon-neutral-strongest" : "text-icon-neutral-weak"}
        />
      </ActionButton>
    </View>
  );
}
