/** Calls back once, unless it is stopped with what it answers. */
export type Timer = (onEnd: () => void, ms: number) => () => void;

export const startTimer: Timer = (onEnd, ms) => {
  const timer = setTimeout(onEnd, ms);
  return () => clearTimeout(timer);
};

/** Settles for the fallback where the answer takes too long; a step never waits for the world outside. */
export async function withFallback<Value, Fallback>(
  promise: Promise<Value>,
  ms: number,
  fallback: Fallback,
  start = startTimer,
): Promise<Value | Fallback> {
  let stop = () => {};
  const limit = new Promise<Fallback>((resolve) => {
    stop = start(() => resolve(fallback), ms);
  });
  try {
    return await Promise.race([promise, limit]);
  } finally {
    stop();
  }
}
