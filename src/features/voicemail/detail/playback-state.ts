export type VoicemailPlaybackState = "play" | "pause" | "loading";

/** What the main button shows. A recording that can't be loaded again while it plays can still be paused. */
export function getPlaybackState({
  isPlaying,
  isDisabled,
  isBuffering,
}: Record<"isPlaying" | "isDisabled" | "isBuffering", boolean>): VoicemailPlaybackState {
  if (isPlaying) return "pause";
  return isBuffering && !isDisabled ? "loading" : "play";
}
