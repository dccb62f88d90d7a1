/*
 * Tests both kinds of verification against a scripted backend. Fake timers let the cases state
 * exactly when a result comes, up to 30 seconds, without waiting for it.
 */
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { CallForwardingAction } from "../flow/actions";
import { logger } from "../logger";
import {
  type ForwardingStatus,
  runCallForwardingVerification,
  runVerifyConnectionVerification,
} from "./verification";

const warn = vi.spyOn(logger, "warn");
// The fake timers replace Date as well, which makes the measured milliseconds exact.
beforeEach(() => {
  vi.useFakeTimers();
  warn.mockReset();
});
afterEach(() => vi.useRealTimers());

const off: ForwardingStatus = { enabled: false, endedAt: null };
const on: ForwardingStatus = { enabled: true, endedAt: null };
const ended = (endedAt: string): ForwardingStatus => ({ enabled: false, endedAt });

/** Answers the statuses in their order, then the last one again; "never" doesn't answer. */
function backend(
  statuses: (ForwardingStatus | "never" | undefined)[],
  requests: (() => Promise<unknown>)[] = [],
) {
  // Takes items from the front until one is left, then repeats it: [off, on] answers off, on, on.
  // This changes the array. An empty list of requests gives undefined, which becomes a resolved
  // promise.
  const next = <Item>(items: Item[]) => (items.length > 1 ? items.shift() : items[0]);
  const context = {
    isActive: vi.fn(() => true),
    requestVerification: vi.fn(() => next(requests)?.() ?? Promise.resolve()),
    refetchStatus: vi.fn(async () => {
      const status = next(statuses);
      return status === "never" ? new Promise<never>(() => {}) : { data: status };
    }),
  };
  return context;
}

async function verify(context: ReturnType<typeof backend>, action: CallForwardingAction = "enable") {
  const begin = Date.now();
  let result: { isVerified: boolean; ms: number } | undefined;
  void runCallForwardingVerification(context, action).then((isVerified) => {
    result = { isVerified, ms: Date.now() - begin };
  });
  // The run can't simply be awaited, as its timers move only when the test moves them. A run that
  // hasn't settled after these 80 seconds leaves the result undefined.
  await vi.advanceTimersByTimeAsync(80_000);
  return result;
}
const warnings = () => warn.mock.calls.map(([message]) => message);

// The rows give the statuses in order, the result and the time it takes. An end already known at
// the first read means nothing when repeated, but a changed one, Monday to Tuesday, fails the
// check at once. Without an earlier end, Monday is passed over and the later "on" counts.
it.each([
  ["at once", [on], true, 0],
  ["after reads that fail", ["never", undefined, off, on], true, 8000],
  ["never", [off], false, 30_000],
  ["ended before, and again", [ended("Monday"), ended("Monday"), ended("Tuesday")], false, 2000],
  ["ended for the first time", [off, ended("Monday"), on], true, 2000],
] as const)("a forwarding confirmed %s", async (_when, statuses, isVerified, ms) => {
  // Copied, because the backend removes items from its list.
  expect(await verify(backend([...statuses]))).toEqual({ isVerified, ms });
});

it("counts a forwarding as switched off once a check was taken, at the latest after ten seconds", async () => {
  expect(await verify(backend([off]), "disable")).toEqual({ isVerified: true, ms: 0 });
  expect(await verify(backend([on, off]), "reset-disable")).toEqual({ isVerified: true, ms: 1000 });
  // Still "on" after ten seconds counts as switched off, since a check was taken and a status was
  // read. The next two cases each lack one of these.
  expect(await verify(backend([on]), "disable")).toEqual({ isVerified: true, ms: 10_000 });
  expect(await verify(backend([undefined]), "disable")).toEqual({ isVerified: false, ms: 10_000 });
  const unchecked = backend([on], [() => Promise.reject(new Error("offline"))]);
  expect(await verify(unchecked, "disable")).toMatchObject({ isVerified: false });
});

it("asks again for a check, and looks for its result even when none was taken", async () => {
  const fails = () => Promise.reject(new Error("offline"));
  // The status reads "on" from the start, yet the result waits for the third request, the first
  // one taken.
  expect(await verify(backend([on], [fails, fails, async () => {}]))).toEqual({ isVerified: true, ms: 4000 });
  expect(await verify(backend([on], [fails]))).toMatchObject({ isVerified: true, ms: 30_000 });
  expect(warnings()).toContain("call-forwarding verify request not delivered within budget");
});

it("stops when the user leaves", async () => {
  const context = backend([off]);
  // Falls between two looks at isActive: the user leaves at 2500 and the run ends at 3000, with no
  // warning logged.
  setTimeout(() => context.isActive.mockReturnValue(false), 2500);
  expect(await verify(context)).toEqual({ isVerified: false, ms: 3000 });
  expect(warnings()).toEqual([]);
});

const isDone = async () => {};
const isBusy = () => Promise.reject(new Error("busy"));

// Only a status that reads "off" gives "no-longer-linked"; missing data or no answer is a failure.
// So is a refused request, even where the status reads "on".
it.each([
  [on, isDone, "success"],
  [off, isDone, "no-longer-linked"],
  [undefined, isDone, "failure"],
  ["never", isDone, "failure"],
  [on, isBusy, "failure"],
] as const)(
  "a check of an existing forwarding that reads %o after %o is a %s",
  async (status, request, outcome) => {
    const check = runVerifyConnectionVerification(backend([status], [request]));
    // Has to cover the slowest row, the read that never answers, because nothing moves the clock
    // during the await below.
    await vi.advanceTimersByTimeAsync(5000);
    expect(await check).toBe(outcome);
  },
);
