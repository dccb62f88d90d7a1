const DAY_MS = 24 * 3600 * 1000;
/** So many names are kept at most: strangers may make up any number of them. */
const MOST_NAMES = 100_000;

/** Counts what was tried in vain in somebody's name. Tries come back one by one over the day, not all at its end. */
export class Tries {
  private readonly counts = new Map<string, { at: number; tries: number }>();

  constructor(private readonly mostInADay: number) {}

  /** Answers whether another try is allowed, and counts it. */
  take(name: string): boolean {
    const now = Date.now();
    const { at, tries } = this.counts.get(name) ?? { at: now, tries: 0 };
    const left = Math.max(0, tries - ((now - at) / DAY_MS) * this.mostInADay);
    if (left + 1 > this.mostInADay) return false;
    this.counts.delete(name);
    this.counts.set(name, { at: now, tries: left + 1 });
    if (this.counts.size > MOST_NAMES) this.counts.delete(this.counts.keys().next().value ?? "");
    return true;
  }

  /** It wasn't in vain. */
  clear(name: string): void {
    this.counts.delete(name);
  }
}

/** What is tried for one phone number: a stranger who goes too far keeps their own network out, not the number's owner. */
export class TriesForNumber {
  private readonly ofNetwork: Tries;
  private readonly ofAll: Tries;

  constructor(mostOfNetwork: number, mostOfAll: number) {
    this.ofNetwork = new Tries(mostOfNetwork);
    this.ofAll = new Tries(mostOfAll);
  }

  take(number: string, network: string): boolean {
    return this.ofNetwork.take(`${number} ${network}`) && this.ofAll.take(number);
  }

  clear(number: string, network: string): void {
    this.ofNetwork.clear(`${number} ${network}`);
    this.ofAll.clear(number);
  }
}
