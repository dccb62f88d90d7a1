import type { Played } from "./expo-modules";
import type { Host } from "./host";
import { later } from "./runtime";

const TICK_MS = 250;
/** Of the recordings that the local service makes: eight bits, this many times a second. */
const BYTES_PER_SECOND = 11_025;

/** Plays what it can fetch, a little faster than a phone does. */
export function createAudio(host: Host): Played {
  class AudioPlayer extends globalThis.expo.SharedObject<{ playbackStatusUpdate(status: object): void }> {
    private timer: number | undefined;
    private status = {
      isLoaded: false,
      playing: false,
      isBuffering: false,
      currentTime: 0,
      duration: 0,
      playbackRate: 1,
      didJustFinish: false,
      error: null as string | null,
    };
    volume = 1;

    private tell(changes: Partial<AudioPlayer["status"]>): void {
      this.status = { ...this.status, didJustFinish: false, ...changes };
      this.emit("playbackStatusUpdate", this.status);
    }
    replace({ uri }: { uri: string }): void {
      host.fetch({ method: "GET", url: uri }, (error, answer) => {
        const length = host.fromBase64(answer?.base64 ?? "").length;
        if (error || answer?.status !== 200) this.tell({ error: error ?? `Answered ${answer?.status}` });
        else this.tell({ isLoaded: true, duration: length / BYTES_PER_SECOND });
      });
    }
    play(): void {
      this.tell({ playing: true });
      this.timer ??= host.setInterval(() => {
        if (!this.status.isLoaded || !this.status.playing) return;
        const currentTime = this.status.currentTime + this.status.playbackRate;
        if (currentTime < this.status.duration) this.tell({ currentTime });
        else this.tell({ currentTime, playing: false, didJustFinish: true });
      }, TICK_MS);
    }
    pause(): void {
      if (this.timer !== undefined) host.clear(this.timer);
      this.timer = undefined;
      this.tell({ playing: false });
    }
    seekTo(seconds: number) {
      return later(host, () => this.tell({ currentTime: seconds }));
    }
    setPlaybackRate(playbackRate: number): void {
      this.tell({ playbackRate });
    }
    setActiveForLockScreen() {}
    updateLockScreenMetadata() {}
    clearLockScreenControls() {}
    remove(): void {
      this.pause();
    }
  }

  return {
    setAudioModeAsync: ({ shouldRouteThroughEarpiece }: { shouldRouteThroughEarpiece: boolean }) =>
      later(host, () => host.handOver(shouldRouteThroughEarpiece ? "audio:earpiece" : "audio:loudspeaker")),
    classes: { AudioPlayer },
  };
}
