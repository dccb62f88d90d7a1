import { activateKeepAwakeAsync, deactivateKeepAwake } from "expo-keep-awake";
import { createQueue } from "#/packages/core/queue";

const inOrder = createQueue();

/** One step after the other: releasing a lock must not release another one requested in the same moment. */
function inTurn(step: () => Promise<void>): void {
  // Browsers refuse it to a page in the background; the screen then sleeps as it always does.
  inOrder(step).catch(() => {});
}

const returned = new Set<string>();

/**
 * Releases the locks that are no longer needed. Android refuses that while the app has no window, and a lock that
 * remains keeps the next window from getting one: so the release is tried again before each new lock.
 */
async function giveBack(): Promise<void> {
  for (const tag of returned) {
    await deactivateKeepAwake(tag);
    returned.delete(tag);
  }
}

/** Keeps the screen on until the answered function is called. */
export function keepAwake(tag: string): () => void {
  inTurn(async () => {
    await giveBack();
    await activateKeepAwakeAsync(tag);
  });
  return () =>
    inTurn(async () => {
      returned.add(tag);
      await giveBack();
    });
}
