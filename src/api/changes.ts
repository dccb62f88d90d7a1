/** The user waits for the answer: without a network it is a failure now, not a surprise once there is one. */
export const ANSWERED_NOW = { networkMode: "always" } as const;

/** For a deletion, which always names what its user sees. */
export interface MayMeanAll {
  /** The first attempt may say "all" instead. Later that would take what has come since, and nobody has seen. */
  isAll?: boolean;
}
