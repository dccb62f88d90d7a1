import { expect, vi } from "vitest";

/**
 * Random tests ("stories") for code that depends on time: real classes run in a virtual time, and what they promise
 * must hold whatever happens. The same seed always gives the same story.
 *
 *   SEED=14 npx vitest run <test>       plays one story again
 *   SEEDS=10000 npx vitest run <test>   plays many more stories
 */

const turn = setImmediate;

/** Numbers from 0 to 1, always the same ones for a seed (mulberry32). */
export type Chance = () => number;

function createChance(seed: number): Chance {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), 1 | state);
    t ^= t + Math.imul(t ^ (t >>> 7), 61 | t);
    return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
  };
}

export const oneOf = <Value>(values: readonly Value[], chance: number) =>
  values[Math.floor(values.length * chance)] as Value;

interface Due<Owner> {
  at: number;
  run(): void;
  owner: Owner | undefined;
  /** Started by the code under test, not by the story. */
  isTimer: boolean;
  unref(): Due<Owner>;
}

/** Time that passes only in `pass` and `until`. A timer belongs to whose code started it; `canRun` can hold it up. */
export class VirtualTime<Owner extends string = never> {
  now = 1_700_000_000_000;
  /** The error of `Date.now()`. `performance.now()` is always right. */
  clockErrorMs = 0;
  private dues: Due<Owner>[] = [];
  private running: Owner | undefined;

  constructor(
    private readonly canRun: (due: Pick<Due<Owner>, "owner" | "isTimer">) => boolean = () => true,
  ) {}

  get waiting(): number {
    return this.dues.length;
  }

  /** Takes the place of timers and clocks; `vi.unstubAllGlobals` and `vi.restoreAllMocks` give them back. */
  install(): void {
    const start = (run: () => void, ms = 0) => this.start(run, ms, this.running, true);
    const repeat = (run: () => void, ms: number) => {
      const due = start(() => {
        this.enqueue(due, ms);
        run();
      }, ms);
      return due;
    };
    const stop = (due: unknown) => this.drop((each) => each === due);
    vi.stubGlobal("setTimeout", start);
    vi.stubGlobal("setImmediate", (run: () => void) => start(run));
    vi.stubGlobal("setInterval", repeat);
    vi.stubGlobal("clearTimeout", stop);
    vi.stubGlobal("clearInterval", stop);
    vi.spyOn(Date, "now").mockImplementation(() => this.now + this.clockErrorMs);
    vi.spyOn(performance, "now").mockImplementation(() => this.now);
  }

  after(ms: number, run: () => void, owner?: Owner): void {
    this.start(run, ms, owner, false);
  }

  /** Runs code now as the owner's, and resolves once all that follows without a timer is done. */
  async run(run: () => void, owner?: Owner): Promise<void> {
    this.running = owner;
    run();
    await new Promise((done) => turn(done));
  }

  async pass(ms: number): Promise<void> {
    await this.until(this.now + ms);
  }

  async until(end: number): Promise<void> {
    for (;;) {
      const due = this.dues.find(this.canRun);
      if (!due || due.at > end) break;
      this.drop((each) => each === due);
      this.now = Math.max(this.now, due.at);
      await this.run(due.run, due.owner);
    }
    this.now = Math.max(this.now, end);
  }

  /** Cancels what is due later: all of it, or what `isDropped` selects. */
  drop(isDropped: (due: Due<Owner>) => boolean = () => true): void {
    this.dues = this.dues.filter((due) => !isDropped(due));
  }

  private start(run: () => void, ms: number, owner: Owner | undefined, isTimer: boolean): Due<Owner> {
    const due: Due<Owner> = { at: 0, run, owner, isTimer, unref: () => due };
    this.enqueue(due, ms);
    return due;
  }

  private enqueue(due: Due<Owner>, ms: number): void {
    due.at = this.now + Math.max(Number(ms) || 0, 0);
    const next = this.dues.findIndex(({ at }) => at > due.at);
    this.dues.splice(next < 0 ? this.dues.length : next, 0, due);
  }
}

/** What happens in one story, and what is wrong with it. */
export class Story {
  readonly log: string[] = [];
  isWrong = false;
  goodFrom = 0;
  readonly chance: Chance;
  private readonly startedAt: number;
  private amiss = new Map<string, number>();

  constructor(
    seed: number,
    private readonly time: Pick<VirtualTime, "now">,
  ) {
    this.chance = createChance(seed);
    this.startedAt = time.now;
  }

  tell(what: string): void {
    const seconds = ((this.time.now - this.startedAt) / 1000).toFixed(1);
    this.log.push(`${seconds.padStart(6)}  ${what}`);
  }

  wrong(what: string): void {
    const line = `WRONG: ${what}`;
    if (!this.log.some((each) => each.endsWith(line))) this.tell(line);
    this.isWrong = true;
  }

  /** Faults before this time, by default before now, don't count in `expectSoon`. */
  forgive(ms = 0): void {
    this.goodFrom = Math.max(this.goodFrom, this.time.now + ms);
  }

  /** To be called regularly with the present faults: one that lasts longer than `patienceMs` fails the story. */
  expectSoon(amiss: Iterable<string>, patienceMs: number): void {
    const { now } = this.time;
    this.amiss = new Map([...amiss].map((what) => [what, this.amiss.get(what) ?? now]));
    for (const [what, since] of this.amiss)
      if (now - Math.max(since, this.goodFrom) > patienceMs) this.wrong(what);
  }
}

interface Stories<Step> {
  invent(chance: Chance): Step[];
  play(seed: number, steps: Step[]): Promise<Story>;
}

/** Plays one story after the other, and fails with the shortest form of the first that goes wrong. */
export async function playStories<Step>(usual: number, { invent, play }: Stories<Step>): Promise<void> {
  const { SEED, SEEDS } = process.env;
  const first = Number(SEED ?? 1);
  const end = first + Number(SEEDS ?? (SEED ? 1 : usual));
  for (let seed = first; seed < end; seed++) {
    let steps = invent(createChance(seed));
    if (!(await play(seed, steps)).isWrong) continue;
    for (const step of steps) {
      const shorter = steps.filter((each) => each !== step);
      if ((await play(seed, shorter)).isWrong) steps = shorter;
    }
    const { log } = await play(seed, steps);
    expect.fail(`SEED=${seed}\n${log.join("\n")}`);
  }
}
