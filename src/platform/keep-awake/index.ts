import { activateKeepAwakeAsync, deactivateKeepAwake } from "expo-keep-awake";

let last: Promise<void> = Promise.resolve();

/** A lock given back must not take one along that was asked for in the same moment. */
function inTurn(step: () => Promise<void>): void {
  // Browsers refuse it to a page in the background; the screen then sleeps as it always does.
  last = last.then(step).catch(() => {});
}

/** Keeps the screen on until the answered function is called. */
export function keepAwake(tag: string): () => void {
  inTurn(() => activateKeepAwakeAsync(tag));
  return () => inTurn(() => deactivateKeepAwake(tag));
}
