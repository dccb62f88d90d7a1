/** Runs at once, then ignores what follows within the given time. */
export function firstOfBurst(run: () => Promise<void>, waitMs: number): () => Promise<void> {
  let readyAt = 0;
  return async () => {
    const now = performance.now();
    if (now < readyAt) return;
    readyAt = now + waitMs;
    await run();
  };
}
