/** A session that ends sooner and has heard no word counts as a failure of the recogniser. */
const EARLY_END_MS = 1000;
const MAX_EARLY_ENDS = 3;

/** Tells a recogniser that ends after each sentence from one that ends as soon as it starts. */
export function createEarlyEnds() {
  let listeningSince = 0;
  let hasHeard = false;
  let earlyEnds = 0;
  return {
    noteStart() {
      listeningSince = Date.now();
      hasHeard = false;
    },
    noteWord() {
      hasHeard = true;
    },
    /** Answers whether another start is worth it. */
    noteEnd(): boolean {
      const wasEarly = !hasHeard && Date.now() - listeningSince < EARLY_END_MS;
      earlyEnds = wasEarly ? earlyEnds + 1 : 0;
      return earlyEnds <= MAX_EARLY_ENDS;
    },
    reset() {
      earlyEnds = 0;
    },
  };
}
