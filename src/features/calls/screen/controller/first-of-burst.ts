/** Runs at once, then ignores what follows within the given time. */
export function firstOfBurst<Arguments extends unknown[]>(
  run: (...values: Arguments) => Promise<void>,
  waitMs: number,
): (...values: Arguments) => Promise<void> {
  let readyAt = 0;
  return async (...values) => {
    const now = performance.now();
    if (now < readyAt) return;
    readyAt = now + waitMs;
    await run(...values);
  };
}
