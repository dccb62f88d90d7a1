/*
 * Joins the audio player, the chosen speed and the shown position into the values and handlers a
 * voicemail screen needs. The player knows what is playing; this code adds the rules for when an
 * action is allowed. Starting, seeking, speed and speaker need an available recording, while
 * pausing is also allowed as long as the message plays. A jump goes to the player and to the shown
 * position together, so that the slider does not fall back while the player catches up.
 */
import { useEffect, useEffectEvent, useState } from "react";
import type { Voicemail } from "#/src/api/types";
import { selectIsCallActive, useCallStore } from "#/src/features/calls";
import { useRingerStore } from "#/src/platform/rtc/ringer";
import { useVoicemailPlayer, type VoicemailPlayerHandle } from "../player/use-voicemail-player";
import { getPlaybackState } from "./playback-state";
import { usePlaybackPosition } from "./use-playback-position";

const VOICEMAIL_PLAYBACK_SPEEDS = [0.5, 1, 1.2, 1.5, 2] as const;
const DEFAULT_PLAYBACK_SPEED = 1;

function usePlaybackSpeed({ isLoaded, setPlaybackRate }: VoicemailPlayerHandle) {
  const [index, setIndex] = useState<number>(VOICEMAIL_PLAYBACK_SPEEDS.indexOf(DEFAULT_PLAYBACK_SPEED));
  const speed = VOICEMAIL_PLAYBACK_SPEEDS[index] ?? DEFAULT_PLAYBACK_SPEED;
  // A new player starts at normal speed, so the chosen speed is set again.
  const applySpeed = useEffectEvent(() => setPlaybackRate(speed));
  useEffect(() => {
    if (isLoaded) applySpeed();
  }, [isLoaded]);
  return {
    speed,
    next() {
      // Wraps around: from 1 the presses give 1.2, 1.5, 2 and then 0.5, as (4 + 1) % 5 is 0.
      const nextIndex = (index + 1) % VOICEMAIL_PLAYBACK_SPEEDS.length;
      setIndex(nextIndex);
      // Set here as well, since the effect above runs on loading and not when the speed changes.
      setPlaybackRate(VOICEMAIL_PLAYBACK_SPEEDS[nextIndex] ?? DEFAULT_PLAYBACK_SPEED);
    },
  };
}

/** Pauses the message while a call rings or is active. */
function usePauseDuringCalls({ pause }: VoicemailPlayerHandle): void {
  const isCallActive = useCallStore(selectIsCallActive);
  const isRinging = useRingerStore(({ ringing }) => ringing.length > 0);
  const isDisturbed = isCallActive || isRinging;
  const pauseNow = useEffectEvent(pause);
  // Pauses when a disturbance begins and doesn't resume after it. If ringing passes straight into
  // an active call, `isDisturbed` stays true and there is no second pause.
  useEffect(() => {
    if (isDisturbed) pauseNow();
  }, [isDisturbed]);
}

/** The player of the screen's voicemail. A voicemail made up by the debug sheet has no recording. */
export function usePlayback(voicemail: Voicemail | undefined, title: string, isMock: boolean) {
  const recordingId = isMock ? "" : (voicemail?.recording_id ?? "");
  const player = useVoicemailPlayer(recordingId, { title });
  const speed = usePlaybackSpeed(player);
  const { position, showScrub, showTarget } = usePlaybackPosition(player);
  usePauseDuringCalls(player);

  const isRecordingUnavailable =
    (voicemail !== undefined && !voicemail.recording_id) ||
    player.recordingState === "unavailable" ||
    player.error !== null;
  // Until the player reports "available" the controls are off, even if the recording doesn't count
  // as unavailable.
  const playbackDisabled = !voicemail || isRecordingUnavailable || player.recordingState !== "available";
  const playPauseDisabled = playbackDisabled && !player.isPlaying;

  // Turns a handler into one that does nothing while playback is disabled.
  const whenPlayable =
    <Args extends unknown[]>(action: (...args: Args) => void) =>
    (...args: Args) => {
      if (!playbackDisabled) action(...args);
    };

  // A duration of 0 from a loaded player also falls back to the one stored with the voicemail.
  return {
    duration: (player.isLoaded && player.duration) || voicemail?.duration || 0,
    isRecordingUnavailable,
    playbackDisabled,
    playPauseDisabled,
    playbackSpeed: speed.speed,
    speakerOn: player.isSpeaker,
    currentTime: position,
    playbackState: getPlaybackState({
      isPlaying: player.isPlaying,
      isDisabled: playbackDisabled,
      isBuffering: player.isBuffering,
    }),

    handlePlayPress: whenPlayable(() => {
      // After the end, the shown position jumps to 0 at once instead of staying at the old end
      // until the player reports a new time.
      if (player.didFinish) showTarget(0);
      player.play();
    }),
    handlePausePress(): void {
      if (!playPauseDisabled) player.pause();
    },
    handleSpeedPress: whenPlayable(speed.next),
    handleSpeakerPress: whenPlayable(player.toggleSpeaker),
    handleSliderChange: whenPlayable(showScrub),
    handleSliderSlidingComplete: whenPlayable((seconds: number) => {
      player.seekTo(seconds);
      showTarget(seconds);
    }),
    retryRecording: player.retryRecording,
  };
}
