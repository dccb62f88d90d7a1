import { activateKeepAwakeAsync, deactivateKeepAwake } from "expo-keep-awake";
import { createQueue } from "#/packages/core/queue";

const inOrder = createQueue();

/** A lock given back must not take one along that was asked for in the same moment. */
function inTurn(step: () => Promise<void>): void {
  // Browsers refuse it to a page in the background; the screen then sleeps as it always does.
  inOrder(step).catch(() => {});
}

const returned = new Set<string>();

/** Android takes no lock back while the app has no window, and as long as it holds one, it gives none to the next window. */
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
