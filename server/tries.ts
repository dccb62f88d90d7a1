const DAY_MS = 24 * 3600 * 1000;
/** So many names are kept at most: strangers may make up any number of them. */
const MOST_NAMES = 100_000;
/** A code has four digits, so who may guess without end finds it, or that of somebody else. */
const GUESSES_A_DAY = { ofNetworkAtNumber: 20, atNumber: 60, ofNetwork: 100 };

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

  /** The last one wasn't in vain. */
  giveBack(name: string): void {
    const count = this.counts.get(name);
    if (count) count.tries -= 1;
  }

  /** None of them was in vain. */
  clear(name: string): void {
    this.counts.delete(name);
  }
}

/** Guesses at the codes of phone numbers, by the network that they come from. */
export class Guesses {
  private readonly atNumber = new Tries(GUESSES_A_DAY.atNumber);
  private readonly ofNetwork = new Tries(GUESSES_A_DAY.ofNetwork);
  private readonly ofNetworkAtNumber = new Tries(GUESSES_A_DAY.ofNetworkAtNumber);

  /** However many strangers guess, the owner's own place and phone stay open. */
  take(number: string, network: string, isOwners: boolean): boolean {
    return (
      this.ofNetwork.take(network) &&
      this.ofNetworkAtNumber.take(`${number} ${network}`) &&
      (isOwners || this.atNumber.take(number))
    );
  }

  /** The last one was right. Whoever has a number of their own may guess no more at others for it. */
  forgive(number: string, network: string): void {
    this.atNumber.clear(number);
    this.ofNetworkAtNumber.clear(`${number} ${network}`);
    this.ofNetwork.giveBack(network);
  }
}
