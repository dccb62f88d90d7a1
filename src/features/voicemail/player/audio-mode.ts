import type { AudioMode } from "#/src/platform/audio";

const PLAYING = {
  playsInSilentMode: true,
  shouldPlayInBackground: true,
  interruptionMode: "doNotMix",
} as const;

export const AUDIO_MODE = {
  earpiece: { ...PLAYING, allowsRecording: true, shouldRouteThroughEarpiece: true },
  speaker: { ...PLAYING, allowsRecording: false, shouldRouteThroughEarpiece: false },
  reset: {
    allowsRecording: false,
    playsInSilentMode: false,
    shouldRouteThroughEarpiece: false,
    shouldPlayInBackground: false,
    interruptionMode: "mixWithOthers",
  },
} as const satisfies Record<string, AudioMode>;
