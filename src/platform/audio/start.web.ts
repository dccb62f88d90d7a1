import type { AudioPlayer } from "expo-audio";

/** A pause before the first sound makes a browser's play() fail, which expo-audio leaves unhandled; its status tells the rest. */
export function start(player: AudioPlayer): void {
  const { media } = player as unknown as { media: HTMLAudioElement };
  media.play().catch(() => {});
}
