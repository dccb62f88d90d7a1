import { createAudioPlayer, type AudioStatus as SystemStatus } from "expo-audio";
import type { AudioPlayer, AudioStatus } from "./contract";
import { start } from "./start";

function toStatus(status: SystemStatus): AudioStatus {
  return {
    isLoaded: status.isLoaded,
    playing: status.playing,
    isBuffering: status.isBuffering,
    currentTime: status.currentTime,
    duration: status.duration,
    playbackRate: status.playbackRate,
    playbackState: status.error ? "failed" : status.isLoaded ? "ready" : "idle",
    reasonForWaitingToPlay: status.error ?? "",
    mediaServicesDidReset: status.mediaServicesDidReset ?? false,
    didJustFinish: status.didJustFinish,
  };
}

export function createPlayer({ updateInterval }: { updateInterval: number }): AudioPlayer {
  const player = createAudioPlayer(null, { updateInterval });
  return {
    replace: (uri) => player.replace({ uri }),
    play: () => start(player),
    pause: () => player.pause(),
    setVolume: (volume) => {
      player.volume = volume;
    },
    seekTo: (seconds, exact) => (exact ? player.seekTo(seconds, 0, 0) : player.seekTo(seconds)),
    // With a lower quality, browsers change the pitch together with the speed.
    setPlaybackRate: (rate) => player.setPlaybackRate(rate, "high"),
    onStatus: (listener) =>
      player.addListener("playbackStatusUpdate", (status) => listener(toStatus(status))),
    showOnLockScreen: (metadata) => player.setActiveForLockScreen(true, metadata),
    updateLockScreen: (metadata) => player.updateLockScreenMetadata(metadata),
    clearLockScreen: () => player.clearLockScreenControls(),
    remove: () => player.remove(),
  };
}
