import { createListeners } from "#/src/platform/subscription";

interface Place {
  x: number;
  y: number;
}

interface Press extends Place {
  /** By a clock that nobody sets. */
  at: number;
  /** When the press was made that this one may only repeat. */
  repeats?: number;
}

/** Presses of one finger that means the same place fall this near to each other. */
export const REACH = 40;
/** Sooner nobody can have seen what has come up; a double press is over by then. */
export const GLANCE_MS = 500;
/** By then one has read whom a screen is about. */
export const READ_MS = 1000;
/** Whoever isn't sure that a press was felt presses again within this time. */
const DOUBT_MS = 2500;
/** Who holds on for longer means it. */
const PRESS_MS = 1000;

let last: Press | undefined;
let changedAt = Number.NEGATIVE_INFINITY;

const changes = createListeners<Place | undefined>();

/** Tells each time where a second press of the same finger would hit what it can't mean. */
export const onScreenChange = changes.add;

/** Something else lies under the finger: a screen, a sheet or a question has come up, or has gone. */
export function screenHasChanged(): void {
  changedAt = performance.now();
  changes.emit(last && changedAt - last.at < DOUBT_MS ? last : undefined);
}

function findRepeated({ x, y }: Place, at: number): number | undefined {
  if (!last || Math.max(Math.abs(x - last.x), Math.abs(y - last.y)) > REACH) return undefined;
  const repeated = changedAt >= last.at ? last.at : last.repeats;
  return repeated !== undefined && at - repeated < DOUBT_MS ? repeated : undefined;
}

/** A finger comes down. Answers whether its press is one too many, which nothing on the screen may get. */
export function beginPress({ x, y }: Place): boolean {
  const at = performance.now();
  last = { x, y, at, repeats: findRepeated({ x, y }, at) };
  return last.repeats !== undefined && at - changedAt < GLANCE_MS;
}

/** A press that the phone kept to itself, as those on its tab bar: the finger has left its place. */
export function forgetPress(): void {
  last = undefined;
}

/**
 * For what calls, hangs up or signs at one press: whether this press may only repeat the one that brought it under the
 * finger, made at most `ms` before. Keys and screen readers say what they mean.
 */
export function isPressInDoubt(ms = DOUBT_MS): boolean {
  if (last?.repeats === undefined) return false;
  return last.at - last.repeats < ms && performance.now() - last.at < PRESS_MS;
}
