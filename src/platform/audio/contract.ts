import type { Subscription } from "../subscription";

/** Holds for the whole app's sound. */
export interface AudioMode {
  allowsRecording: boolean;
  playsInSilentMode: boolean;
  /** By the ear, as in a call, instead of aloud. */
  shouldRouteThroughEarpiece: boolean;
  shouldPlayInBackground: boolean;
  interruptionMode: "doNotMix" | "mixWithOthers";
}

/** Times are in seconds. */
export interface AudioStatus {
  isLoaded: boolean;
  playing: boolean;
  isBuffering: boolean;
  currentTime: number;
  duration: number;
  playbackRate: number;
  playbackState: "idle" | "ready" | "failed";
  /** With "failed", why. */
  reasonForWaitingToPlay: string;
  mediaServicesDidReset: boolean;
  /** In the one report in which the recording has reached its end. */
  didJustFinish: boolean;
}

export interface LockScreenMetadata {
  title?: string;
}

/** Plays one recording at a time. Every member throws once the player was removed. */
export interface AudioPlayer {
  replace(uri: string): void;
  play(): void;
  pause(): void;
  setVolume(volume: number): void;
  seekTo(seconds: number, exact: boolean): Promise<void>;
  /** Voices keep their pitch. */
  setPlaybackRate(rate: number): void;
  onStatus(listener: (status: AudioStatus) => void): Subscription;
  showOnLockScreen(metadata: LockScreenMetadata): void;
  updateLockScreen(metadata: LockScreenMetadata): void;
  clearLockScreen(): void;
  remove(): void;
}

export interface AudioSeam {
  createPlayer(options: { updateInterval: number }): AudioPlayer;
  setMode(mode: AudioMode): Promise<void>;
}
