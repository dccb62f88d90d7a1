import { useEffect, useEffectEvent } from "react";

const LOST_SCREEN_MS = 100;

/** A screen whose address names no form has nothing to show and goes by itself. */
export function useLeaveWhenLost(isLost: boolean, leave: () => void): void {
  const leaveNow = useEffectEvent(leave);
  useEffect(() => {
    if (!isLost) return;
    const timer = setTimeout(() => leaveNow(), LOST_SCREEN_MS);
    return () => clearTimeout(timer);
  }, [isLost]);
}
