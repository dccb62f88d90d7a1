/*
 * Chooses the time shown for a voicemail by laying two short-lived values over the player's clock,
 * the dragged one and the one jumped to, each dropped by a timer if nothing ends it sooner.
 */
import { useEffect, useState } from "react";
import type { VoicemailPlayerHandle } from "../player/use-voicemail-player";

const SCRUB_HOLD_MS = 120;
const PENDING_SEEK_TIMEOUT_MS = 500;
const SEEK_SETTLE_TOLERANCE_S = 0.5;

/** The position to show: where the finger drags the slider, then the target of a jump, else the player's position. */
export function usePlaybackPosition({
  currentTime,
  duration,
  isLoaded,
}: Pick<VoicemailPlayerHandle, "currentTime" | "duration" | "isLoaded">) {
  const [scrub, setScrub] = useState<{ value: number }>();
  const [target, setTarget] = useState<{ value: number }>();

  useEffect(() => {
    if (!scrub) return;
    // A further drag stores a new object, which restarts the 120 ms even at an unchanged value.
    const timer = setTimeout(() => setScrub(undefined), SCRUB_HOLD_MS);
    return () => clearTimeout(timer);
  }, [scrub]);

  useEffect(() => {
    if (!target) return;
    const timer = setTimeout(() => setTarget(undefined), PENDING_SEEK_TIMEOUT_MS);
    return () => clearTimeout(timer);
  }, [target]);

  // Near the end a jump counts as settled at once: with a duration of 30, a target of 29.6 is past
  // 29.5.
  const isAtEnd =
    target !== undefined && isLoaded && duration > 0 && target.value >= duration - SEEK_SETTLE_TOLERANCE_S;
  // Elsewhere the player has to come close first: 10.3 settles a target of 10. Setting the state
  // while rendering makes React render again right away.
  if (target && (isAtEnd || Math.abs(currentTime - target.value) < SEEK_SETTLE_TOLERANCE_S))
    setTarget(undefined);

  return {
    position: scrub?.value ?? target?.value ?? currentTime,
    showScrub: (value: number) => setScrub({ value }),
    showTarget(value: number) {
      setTarget({ value });
      setScrub(undefined);
    },
  };
}
