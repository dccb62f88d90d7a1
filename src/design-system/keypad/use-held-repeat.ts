import { useEffect, useEffectEvent, useRef } from "react";

const REPEAT_INTERVAL_MS = 80;

/**
 * While a key is held, runs its action after the delay and then again and again, with the latest render's handler.
 * Returns what the key's press is to do: nothing after a hold, which has run the action already.
 */
export function useHeldRepeat(isHeld: boolean, delayMs: number, action: () => void): () => void {
  const hasRun = useRef(false);
  const run = useEffectEvent(() => {
    hasRun.current = true;
    action();
  });
  useEffect(() => {
    if (!isHeld) return;
    hasRun.current = false;
    let repeat: ReturnType<typeof setInterval> | undefined;
    const delay = setTimeout(() => {
      run();
      repeat = setInterval(run, REPEAT_INTERVAL_MS);
    }, delayMs);
    return () => {
      clearTimeout(delay);
      clearInterval(repeat);
    };
  }, [isHeld, delayMs]);
  return () => {
    if (!hasRun.current) action();
    hasRun.current = false;
  };
}
