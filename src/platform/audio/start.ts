import type { AudioPlayer } from "expo-audio";

export const start = (player: AudioPlayer): void => player.play();
