import { useEffect, useEffectEvent, useState } from "react";

interface CountdownOptions {
  intervalMs?: number;
  onTick?: (remaining: number) => void;
}

export function useCountdown({ intervalMs = 1000, onTick }: CountdownOptions = {}) {
  const [remaining, setRemaining] = useState(0);
  const [run, setRun] = useState<{ seconds: number }>();
  const tell = useEffectEvent((left: number) => onTick?.(left));

  useEffect(() => {
    if (!run) return;
    let left = run.seconds;
    const timer = setInterval(() => {
      left = Math.max(0, left - 1);
      if (left === 0) clearInterval(timer);
      setRemaining(left);
      tell(left);
    }, intervalMs);
    return () => clearInterval(timer);
  }, [run, intervalMs]);

  /** Replaces a countdown that is still running. */
  const start = (seconds: number) => {
    if (seconds <= 0) return;
    setRemaining(seconds);
    setRun({ seconds });
  };

  const stop = () => {
    setRemaining(0);
    setRun(undefined);
  };

  return { remaining, start, stop, isActive: remaining > 0 };
}
