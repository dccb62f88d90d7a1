/** Calls `onEnd` once after `ms`, unless the answered function is called before. */
export type Timer = (onEnd: () => void, ms: number) => () => void;

export const startTimer: Timer = (onEnd, ms) => {
  const timer = setTimeout(onEnd, ms);
  return () => clearTimeout(timer);
};

/** Answers the fallback where the promise takes longer than `ms`. */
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
