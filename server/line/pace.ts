/** The line's sense of time: tests make hours of talk pass in seconds. */
export class Pace {
  factor = 1;

  /** Runs later; the answer calls it off. */
  after(ms: number, run: () => void): () => void {
    const timer = setTimeout(run, ms / this.factor);
    return () => clearTimeout(timer);
  }
}
