import { type AudioPlayer, type AudioStatus, audio, type LockScreenMetadata } from "#/src/platform/audio";
import type { Subscription } from "#/src/platform/subscription";
import { logger, runPlayerOperation } from "./run-player-operation";

const PLAYER_START_VOLUME = 0.7;
const MIN_RATE = 0.5;
const MAX_RATE = 2;

export interface Playback {
  status: AudioStatus;
  didFinish: boolean;
  failure: string | null;
}

export const NOT_PLAYING: Playback = {
  status: {
    isLoaded: false,
    playing: false,
    isBuffering: false,
    currentTime: 0,
    duration: 0,
    playbackRate: 1,
    playbackState: "idle",
    reasonForWaitingToPlay: "",
    mediaServicesDidReset: false,
    didJustFinish: false,
  },
  didFinish: false,
  failure: null,
};

/** Plays one recording at a time. It creates the phone's player only when it is first needed. */
export class RecordingPlayer {
  private playback = NOT_PLAYING;
  private player: AudioPlayer | undefined;
  private subscription: Subscription | undefined;
  private recordingId = "";
  private uri: string | undefined;
  private loadedUri: string | undefined;
  private metadata: LockScreenMetadata = {};
  /** What the lock screen shows at the moment, if anything. */
  private shown: LockScreenMetadata | undefined;

  constructor(
    private readonly updateInterval: number,
    private readonly onChange: (playback: Playback) => void,
  ) {}

  /** Also called when the same recording gets a new address, even while it plays. */
  setRecording(recordingId: string, uri: string | undefined): void {
    this.uri = uri;
    if (this.player && uri && recordingId === this.recordingId) this.load(this.player);
    if (recordingId !== this.recordingId) {
      this.recordingId = recordingId;
      this.release("remove player on recording change");
    } else if (!uri) this.release("remove player without recording url");
    this.change(NOT_PLAYING);
  }

  setMetadata(metadata: LockScreenMetadata): void {
    this.metadata = metadata;
    if (this.shown) this.showMetadata();
  }

  play(): void {
    const player = this.take();
    if (!player) return;
    if (this.playback.didFinish) runPlayerOperation("replay seek", () => player.seekTo(0, false));
    this.change({ didFinish: false, failure: null });
    runPlayerOperation("set start volume", () => player.setVolume(PLAYER_START_VOLUME));
    runPlayerOperation("play", () => player.play());
  }

  pause(): void {
    const { player } = this;
    if (player) runPlayerOperation("pause", () => player.pause());
  }

  seekTo(seconds: number): void {
    const player = this.take();
    if (!player) return;
    this.change({ didFinish: false });
    runPlayerOperation("seek", () => player.seekTo(seconds, true));
  }

  setPlaybackRate(rate: number): void {
    const player = this.take();
    const clamped = Math.max(MIN_RATE, Math.min(MAX_RATE, rate));
    if (player) runPlayerOperation("set playback rate", () => player.setPlaybackRate(clamped));
  }

  /** Stops, and goes back to the start. */
  reset(): void {
    const { player } = this;
    if (player) {
      runPlayerOperation("reset pause", () => player.pause());
      runPlayerOperation("reset seek", () => player.seekTo(0, false));
      this.clearLockScreen("reset lock screen controls");
    }
    this.change({ didFinish: false });
  }

  forgetFailure(): void {
    this.change({ failure: null });
  }

  /** Removes the phone's player. */
  release(label: string): void {
    const { player, subscription } = this;
    if (subscription) runPlayerOperation(`${label} remove playback listener`, () => subscription.remove());
    this.subscription = undefined;
    if (player) {
      runPlayerOperation(`${label} pause`, () => player.pause());
      this.clearLockScreen(`${label} clear lock screen controls`);
      runPlayerOperation(label, () => player.remove());
    }
    this.player = undefined;
    this.loadedUri = undefined;
    this.shown = undefined;
    this.change({ status: NOT_PLAYING.status });
  }

  private change(changes: Partial<Playback>): void {
    this.playback = { ...this.playback, ...changes };
    this.onChange(this.playback);
  }

  private take(): AudioPlayer | undefined {
    if (!this.uri) return undefined;
    const player = this.player ?? this.create();
    if (player) this.load(player);
    return player;
  }

  private create(): AudioPlayer | undefined {
    try {
      const player = audio.createPlayer({ updateInterval: this.updateInterval });
      this.player = player;
      this.subscription = player.onStatus((status) => this.follow(player, status));
      return player;
    } catch (error) {
      logger.warn("voicemail player create failed", { error });
      this.change({ failure: "Audio player could not be started" });
      return undefined;
    }
  }

  private load(player: AudioPlayer): void {
    const { uri } = this;
    if (!uri || uri === this.loadedUri) return;
    if (runPlayerOperation("replace source", () => player.replace(uri))) this.loadedUri = uri;
  }

  private follow(player: AudioPlayer, status: AudioStatus): void {
    this.change({ status });
    if (status.didJustFinish) {
      this.change({ didFinish: true });
      runPlayerOperation("finish pause", () => player.pause());
      runPlayerOperation("finish seek", () => player.seekTo(0, false));
      this.clearLockScreen("clear lock screen controls on finish");
    }
    if (status.playing) this.showMetadata();
    if (status.playbackState === "failed") {
      const reason = status.reasonForWaitingToPlay || "Playback failed";
      logger.error("voicemail playback failed", { recordingId: this.recordingId, reason });
      this.change({ failure: reason });
      // Makes the next attempt load the recording again.
      this.loadedUri = undefined;
    } else if (status.mediaServicesDidReset) {
      logger.warn("media services reset during voicemail playback", { recordingId: this.recordingId });
      this.change({ failure: "Audio services were reset by the system" });
    }
  }

  private showMetadata(): void {
    const { player, metadata, shown } = this;
    if (!player || (shown && shown.title === metadata.title)) return;
    this.shown = metadata;
    if (shown) runPlayerOperation("update lock screen metadata", () => player.updateLockScreen(metadata));
    else runPlayerOperation("activate lock screen controls", () => player.showOnLockScreen(metadata));
  }

  private clearLockScreen(label: string): void {
    const { player } = this;
    if (!player || !this.shown) return;
    runPlayerOperation(label, () => player.clearLockScreen());
    this.shown = undefined;
  }
}
