import { useFocusEffect } from "expo-router";
import { useCallback, useEffect, useState } from "react";
import { Platform } from "react-native";
import { useVoicemailRecording } from "#/src/api/queries/voicemails";
import { type AudioMode, audio, type LockScreenMetadata } from "#/src/platform/audio";
import { AUDIO_MODE } from "./audio-mode";
import { NOT_PLAYING, RecordingPlayer } from "./recording-player";
import { logger } from "./run-player-operation";

type VoicemailPlayerMetadata = LockScreenMetadata & { title: string };
type RecordingState = "idle" | "loading" | "available" | "unavailable";

/** The first Android version that is fast enough for four position reports a second. */
const FAST_REPORTS_API_LEVEL = 24;

/** Milliseconds between two position reports of the player. */
function getVoicemailPositionUpdateInterval(platform: string, version: unknown): number {
  if (platform !== "android") return 50;
  return typeof version === "number" && version < FAST_REPORTS_API_LEVEL ? 500 : 250;
}

function getRecordingState({
  recordingId,
  hasRecordingUrl,
  recordingError,
  isLoading,
}: {
  recordingId: string;
  hasRecordingUrl: boolean;
  recordingError: unknown;
  isLoading: boolean;
}): RecordingState {
  if (!recordingId) return "idle";
  if (hasRecordingUrl) return "available";
  return !recordingError && isLoading ? "loading" : "unavailable";
}

const applyMode = (mode: AudioMode, warning: string, context?: object) =>
  audio.setMode(mode).catch((error) => logger.warn(warning, { error, ...context }));

/** Plays through the earpiece or the loudspeaker while the screen is in front. */
function useAudioRoute(isSpeaker: boolean): void {
  useFocusEffect(
    useCallback(() => {
      void applyMode(isSpeaker ? AUDIO_MODE.speaker : AUDIO_MODE.earpiece, "setAudioModeAsync failed", {
        isSpeaker,
      });
    }, [isSpeaker]),
  );
  useFocusEffect(
    useCallback(() => () => void applyMode(AUDIO_MODE.reset, "setAudioModeAsync reset failed"), []),
  );
}

export type VoicemailPlayerHandle = ReturnType<typeof useVoicemailPlayer>;

/** Plays a voicemail's recording; without a recording id there is nothing to play. */
export function useVoicemailPlayer(recordingId: string, { title }: VoicemailPlayerMetadata) {
  const recording = useVoicemailRecording(recordingId, { enabled: recordingId !== "" });
  const url = recordingId ? recording.data?.recording_url || undefined : undefined;
  const [isSpeaker, setIsSpeaker] = useState(false);
  const [{ status, didFinish, failure }, setPlayback] = useState(NOT_PLAYING);
  const [player] = useState(
    () => new RecordingPlayer(getVoicemailPositionUpdateInterval(Platform.OS, Platform.Version), setPlayback),
  );
  useAudioRoute(isSpeaker);

  useEffect(() => player.setMetadata({ title }), [player, title]);
  useEffect(() => player.setRecording(recordingId, url), [player, recordingId, url]);
  useFocusEffect(useCallback(() => () => player.release("remove player on blur"), [player]));

  const recordingState = getRecordingState({
    recordingId,
    hasRecordingUrl: url !== undefined,
    recordingError: recording.error,
    isLoading: recording.isFetching,
  });

  const play = () => {
    if (recordingState === "available") player.play();
  };
  const pause = () => player.pause();
  return {
    isLoaded: status.isLoaded,
    isPlaying: status.playing,
    isBuffering: status.isBuffering,
    didFinish,
    currentTime: didFinish ? 0 : status.currentTime,
    duration: status.duration,
    playbackRate: status.playbackRate,
    error: (!url && recording.error) || (failure === null ? null : new Error(failure)),
    isSpeaker,
    recordingState,
    play,
    pause,
    togglePlayPause: () => (status.playing ? pause() : play()),
    seekTo: (seconds: number) => player.seekTo(seconds),
    toggleSpeaker: () => setIsSpeaker((speaker) => !speaker),
    setPlaybackRate: (rate: number) => player.setPlaybackRate(rate),
    retryRecording() {
      player.forgetFailure();
      void recording.refetch();
    },
    reset: () => player.reset(),
  };
}
