import { useEffect, useEffectEvent } from "react";
import { type Acceleration, accelerometer } from "#/src/platform/accelerometer";

const SPEED_SCALE = 10_000;

interface ShakeOptions {
  /** Faster changes than this are a shake. */
  threshold?: number;
  /** Between two shakes. */
  debounceMs?: number;
}

/** Answers for each reading whether it completes a shake. */
export function createShakeDetector({ threshold = 400, debounceMs = 100 }: ShakeOptions = {}) {
  let previous: { x: number; y: number; z: number; time: number } | undefined;
  let lastShake: number | undefined;
  return ({ x, y, z, timestamp }: Acceleration): boolean => {
    const time = Number.isFinite(timestamp) ? timestamp * 1000 : Date.now();
    const before = previous;
    previous = { x, y, z, time };
    if (!before || time <= before.time) return false;
    const change = Math.abs(x - before.x) + Math.abs(y - before.y) + Math.abs(z - before.z);
    const speed = (change / (time - before.time)) * SPEED_SCALE;
    if (speed <= threshold || (lastShake !== undefined && time - lastShake < debounceMs)) return false;
    lastShake = time;
    return true;
  };
}

export function useShakeListener({
  onShake,
  enabled,
  threshold = 400,
  debounceMs = 100,
}: ShakeOptions & { onShake: () => void; enabled: boolean }): void {
  const shake = useEffectEvent(onShake);
  useEffect(() => {
    if (!enabled) return;
    const completesShake = createShakeDetector({ threshold, debounceMs });
    accelerometer.setUpdateInterval(debounceMs);
    const subscription = accelerometer.addListener((reading) => {
      if (completesShake(reading)) shake();
    });
    return () => subscription.remove();
  }, [enabled, threshold, debounceMs]);
}
