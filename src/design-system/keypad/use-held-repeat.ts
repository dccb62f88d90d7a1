import { useEffect, useEffectEvent } from "react";

const REPEAT_INTERVAL_MS = 80;

/** While a key is held, runs its action after the delay and then again and again, with the latest render's handler. */
export function useHeldRepeat(isHeld: boolean, delayMs: number, action: () => void): void {
  const run = useEffectEvent(action);
  useEffect(() => {
    if (!isHeld) return;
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
}
