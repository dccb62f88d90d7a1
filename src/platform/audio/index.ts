import { setAudioModeAsync } from "expo-audio";
import type { AudioSeam } from "./contract";
import { createPlayer } from "./player";

export type * from "./contract";

export const audio: AudioSeam = { createPlayer, setMode: setAudioModeAsync };
