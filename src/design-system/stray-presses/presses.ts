import { createListeners } from "#/src/platform/subscription";

interface Place {
  x: number;
  y: number;
}

interface Press extends Place {
  /** By `performance.now()`, as the phone's clock may be set meanwhile. */
  at: number;
  /** The time of the earlier press, if this one may be an accidental repetition. */
  repeats?: number;
}

/** Presses at most this far apart count as presses at the same place. */
export const REACH = 40;
/** The time it takes to notice new content. A double press is over by then, too. */
export const GLANCE_MS = 500;
/** The time it takes to read whom a call is with. */
export const READ_MS = 1000;
/** A user who isn't sure that a press has worked presses again within this time. */
const DOUBT_MS = 2500;
/** A press held for longer is intended. */
const PRESS_MS = 1000;

let last: Press | undefined;
let changedAt = Number.NEGATIVE_INFINITY;

const changes = createListeners<Place | undefined>();

/** Reports each change on the screen, with the place of the last press if an accidental second one may follow. */
export const onScreenChange = changes.add;

/** To be called when a screen, a sheet or a question has come up or closed. */
export function screenHasChanged(): void {
  changedAt = performance.now();
  changes.emit(last && changedAt - last.at < DOUBT_MS ? last : undefined);
}

function findRepeated({ x, y }: Place, at: number): number | undefined {
  if (!last || Math.max(Math.abs(x - last.x), Math.abs(y - last.y)) > REACH) return undefined;
  const repeated = changedAt >= last.at ? last.at : last.repeats;
  return repeated !== undefined && at - repeated < DOUBT_MS ? repeated : undefined;
}

/** Records a press. Answers true for an accidental repetition, which nothing on the screen may get. */
export function beginPress({ x, y }: Place): boolean {
  const at = performance.now();
  last = { x, y, at, repeats: findRepeated({ x, y }, at) };
  return last.repeats !== undefined && at - changedAt < GLANCE_MS;
}

/** For presses that `beginPress` doesn't see, as on the phone's tab bar: the last known place is then outdated. */
export function forgetPress(): void {
  last = undefined;
}

/**
 * For buttons that call, hang up or sign at one press: whether this press may be an accidental repetition of the one
 * that brought up the button, at most `ms` before. Never true for a key or a screen reader.
 */
export function isPressInDoubt(ms = DOUBT_MS): boolean {
  if (last?.repeats === undefined) return false;
  return last.at - last.repeats < ms && performance.now() - last.at < PRESS_MS;
}
