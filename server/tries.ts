const DAY_MS = 24 * 3600 * 1000;
/** So many names are kept at most: strangers may make up any number of them. */
const MOST_NAMES = 100_000;

/** Counts what was tried in vain in somebody's name, wherever it came from. */
export class Tries {
  private readonly counts = new Map<string, { since: number; tries: number }>();

  constructor(private readonly mostInADay: number) {}

  /** Answers whether another try is allowed, and counts it. */
  take(name: string): boolean {
    const known = this.counts.get(name);
    const count = known && Date.now() - known.since < DAY_MS ? known : { since: Date.now(), tries: 0 };
    if (count.tries >= this.mostInADay) return false;
    count.tries += 1;
    this.counts.delete(name);
    this.counts.set(name, count);
    if (this.counts.size > MOST_NAMES) this.counts.delete(this.counts.keys().next().value ?? "");
    return true;
  }

  /** It wasn't in vain. */
  clear(name: string): void {
    this.counts.delete(name);
  }
}
