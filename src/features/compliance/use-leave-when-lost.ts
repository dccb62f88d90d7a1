import { useEffect, useEffectEvent } from "react";

const LOST_SCREEN_MS = 100;

/** Closes a screen that has nothing to show, as its address names no valid form. */
export function useLeaveWhenLost(isLost: boolean, leave: () => void): void {
  const leaveNow = useEffectEvent(leave);
  useEffect(() => {
    if (!isLost) return;
    const timer = setTimeout(() => leaveNow(), LOST_SCREEN_MS);
    return () => clearTimeout(timer);
  }, [isLost]);
}
