/** For changes whose answer the user waits for: without a network they fail at once, and aren't sent later. */
export const ANSWERED_NOW = { networkMode: "always" } as const;

/** For the variables of a deletion, which always name the entries that the user sees. */
export interface MayMeanAll {
  /** The first attempt may ask for "all" instead. A later one may not: it would also delete newer entries. */
  isAll?: boolean;
}
