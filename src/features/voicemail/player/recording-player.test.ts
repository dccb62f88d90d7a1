import { beforeEach, expect, it, vi } from "vitest";
import type { AudioPlayer, AudioStatus } from "#/src/platform/audio";
import { NOT_PLAYING, type Playback, RecordingPlayer } from "./recording-player";
import { logger } from "./run-player-operation";

const phone = vi.hoisted(() => ({ calls: [] as string[], report: (_: object) => {}, players: 0 }));

vi.mock("#/src/platform/audio", () => {
  const note =
    (name: string) =>
    (...args: unknown[]) => {
      phone.calls.push([name, ...args.map((arg) => JSON.stringify(arg))].join(" "));
    };
  const names = [
    "replace",
    "play",
    "pause",
    "setVolume",
    "setPlaybackRate",
    "showOnLockScreen",
    "updateLockScreen",
    "clearLockScreen",
    "remove",
  ];
  return {
    audio: {
      createPlayer: () => {
        phone.players++;
        return {
          ...Object.fromEntries(names.map((name) => [name, note(name)])),
          seekTo: async (...args: unknown[]) => note("seekTo")(...args),
          onStatus: (listener: (status: object) => void) => {
            phone.report = listener;
            return { remove: note("stopListening") };
          },
        } as unknown as AudioPlayer;
      },
    },
  };
});

let playback: Playback;
let player: RecordingPlayer;
const report = (status: Partial<AudioStatus>) => phone.report({ ...NOT_PLAYING.status, ...status });
const taken = () => phone.calls.splice(0);

beforeEach(() => {
  vi.restoreAllMocks();
  phone.players = 0;
  player = new RecordingPlayer(250, (next) => {
    playback = next;
  });
  player.setMetadata({ title: "Maya" });
  player.setRecording("one", "/one.wav");
  taken();
});

it("takes the phone's player only when it is needed, and gives it back", () => {
  player.pause();
  expect(phone.players).toBe(0);
  player.setPlaybackRate(3);
  expect(taken()).toEqual(['replace "/one.wav"', "setPlaybackRate 2"]);
  player.play();
  expect(taken()).toEqual(["setVolume 0.7", "play"]);
  report({ playing: true, currentTime: 2 });
  report({ playing: true, currentTime: 3 });
  player.setMetadata({ title: "Maya Torres" });
  expect(taken()).toEqual(['showOnLockScreen {"title":"Maya"}', 'updateLockScreen {"title":"Maya Torres"}']);
  player.release("test");
  expect(taken()).toEqual(["stopListening", "pause", "clearLockScreen", "remove"]);
  expect(playback.status.currentTime).toBe(0);
});

it("rests at the start when it is over, and plays again from there", () => {
  player.play();
  report({ playing: true });
  taken();
  report({ didJustFinish: true, currentTime: 9 });
  expect(playback.didFinish).toBe(true);
  expect(taken()).toEqual(["pause", "seekTo 0 false", "clearLockScreen"]);
  player.play();
  expect(playback.didFinish).toBe(false);
  expect(taken()).toEqual(["seekTo 0 false", "setVolume 0.7", "play"]);
});

it("says why it stopped, and fetches the recording anew on the next try", () => {
  vi.spyOn(logger, "error").mockImplementation(() => {});
  player.play();
  report({ playbackState: "failed" });
  expect(playback.failure).toBe("Playback failed");
  taken();
  player.play();
  expect(playback.failure).toBeNull();
  expect(taken()).toContain('replace "/one.wav"');
});

it("goes on with a recording's new address, and stops for another recording", () => {
  player.play();
  taken();
  player.setRecording("one", "/one-again.wav");
  expect(taken()).toEqual(['replace "/one-again.wav"']);
  player.setRecording("two", "/two.wav");
  expect(taken()).toContain("remove");
});
