/** Fails with `message` after `ms`. The promise itself goes on; what comes of it later is dropped. */
export async function withTimeout<Value>(
  promise: Promise<Value>,
  ms: number,
  message: string,
): Promise<Value> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(message)), ms);
  });
  try {
    return await Promise.race([promise, limit]);
  } finally {
    clearTimeout(timer);
  }
}

/**
 * Waits for `work` at most `ms`, and no longer once `hurry` fires. The signal that `work` gets is then aborted, and a
 * later answer is dropped.
 */
export async function bounded<T>(
  work: (signal: AbortSignal) => Promise<T>,
  ms: number,
  hurry?: AbortSignal,
): Promise<T> {
  const controller = new AbortController();
  const gaveUp = new Promise<never>((_, reject) => {
    controller.signal.addEventListener("abort", () => reject(new Error("gave up waiting")), { once: true });
  });
  const giveUp = () => controller.abort();
  const timer = setTimeout(giveUp, ms);
  if (hurry?.aborted) giveUp();
  else hurry?.addEventListener("abort", giveUp, { once: true });
  try {
    return await Promise.race([gaveUp, (async () => work(controller.signal))()]);
  } finally {
    clearTimeout(timer);
    hurry?.removeEventListener("abort", giveUp);
  }
}
