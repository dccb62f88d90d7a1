/** The timers of a line. Tests make them faster, so that hours of talk pass in seconds. */
export class Pace {
  factor = 1;

  /** Calls `run` later. The answer is a function that cancels this. */
  after(ms: number, run: () => void): () => void {
    const timer = setTimeout(run, ms / this.factor);
    return () => clearTimeout(timer);
  }
}
