const DAY_MS = 24 * 3600 * 1000;
/** The most names that are kept, since strangers can make up any number of them. */
const MOST_NAMES = 100_000;

/** Adds or replaces a value as the newest. If there are too many, the oldest is deleted. */
export function keep<Value>(values: Map<string, Value>, name: string, value: Value): void {
  values.delete(name);
  values.set(name, value);
  if (values.size > MOST_NAMES) values.delete(values.keys().next().value ?? "");
}

/** Allows `most` tries for each name within `days`. Used ones are given back little by little, not all at the end. */
export class Tries {
  private readonly counts = new Map<string, { at: number; tries: number }>();

  constructor(
    private readonly most: number,
    private readonly days = 1,
  ) {}

  private used(name: string): number {
    const count = this.counts.get(name);
    return count ? Math.max(0, count.tries - ((Date.now() - count.at) / DAY_MS / this.days) * this.most) : 0;
  }

  areSpent(name: string): boolean {
    return this.used(name) + 1 > this.most;
  }

  count(name: string): void {
    const tries = Math.min(this.most, this.used(name) + 1);
    keep(this.counts, name, { at: Date.now(), tries });
  }

  clear(name: string): void {
    this.counts.delete(name);
  }
}
