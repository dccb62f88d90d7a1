/** The user waits for the answer: without a network it is a failure now, not a surprise once there is one. */
export const ANSWERED_NOW = { networkMode: "always" } as const;

/**
 * What a change that says "everything" answers with from its `onMutate`: once it is late, "everything" would also mean
 * what has come since, and nobody has seen.
 */
export interface Shown<Variables = object> {
  /** What it is sent with then. */
  whenLate: Variables | undefined;
}
