import { bounded } from "#/packages/core/with-timeout";
import { appState } from "#/src/platform/app-state";

/** For changes whose answer the user waits for: without a network they fail at once, and aren't sent later. */
export const ANSWERED_NOW = { networkMode: "always" } as const;

/** For the variables of a deletion, which always name the entries that the user sees. */
export interface MayMeanAll {
  /** The first attempt may ask for "all" instead. A later one may not: it would also delete newer entries. */
  isAll?: boolean;
}

/** Android itself sends a request again when its connection breaks, however late that is. */
const LONGEST_WAIT_MS = 3000;

/** Sends a request for "all", but cancels it soon. The next attempt names the entries. */
export async function deleteAllAtOnce<Answer>(send: (call: object) => Promise<Answer>): Promise<Answer> {
  // Leaving the app cancels it, too: no timer would, as Android stops them in the background.
  const left = new AbortController();
  const subscription = appState.onChange(() => left.abort());
  try {
    return await bounded((signal) => send({ signal }), LONGEST_WAIT_MS, left.signal);
  } finally {
    subscription.remove();
  }
}
