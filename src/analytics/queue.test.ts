/*
 * Tests the local queue together with its real key-value storage; the transport alone is a mock.
 * New queue objects over the same storage play the part of app restarts, and fake timers make ages
 * and intervals exact. `stored` reads what was persisted, not what a queue holds in memory.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { openKeyValue } from "#/src/platform/key-value";
import { LocalQueuePlugin } from "./queue";
import { KeyValueQueueStorage } from "./storage";
import { createFakeClient, tracked } from "./test-events";
import type { SendResult } from "./transport";

const DAY = 24 * 60 * 60 * 1000;

beforeEach(() => vi.useFakeTimers({ now: 1_700_000_000_000 }));
afterEach(() => {
  // The storage outlives a test, so events left behind would turn up in the next one.
  new KeyValueQueueStorage().clear();
  vi.useRealTimers();
});

const stored = () => new KeyValueQueueStorage().getQueue().map((event) => event.message_id);
const send = vi.fn<(events: { message_id: string }[]) => Promise<SendResult>>();
/**
 * With a threshold of 1000, tracking doesn't start a flush unless a test lowers it.
 */
const createQueue = (config = {}) =>
  new LocalQueuePlugin(new KeyValueQueueStorage(), { flushAt: 1000, transport: { send }, ...config });

test("the queue outlasts a restart, within its bounds of number and age", async () => {
  const queue = createQueue({ maxEvents: 3, maxAgeMs: 7 * DAY });
  // Four events against a bound of three push out the oldest, "a".
  for (const id of ["a", "b", "c", "d"]) await queue.track(tracked(id));
  expect(stored()).toEqual(["b", "c", "d"]);

  // At exactly 7 days the events still count as fresh; one millisecond more removes them.
  vi.advanceTimersByTime(7 * DAY);
  // Creating a queue is enough to prune, since the constructor writes the pruned events back.
  createQueue({ maxAgeMs: 7 * DAY });
  expect(stored()).toEqual(["b", "c", "d"]);
  vi.advanceTimersByTime(1);
  createQueue({ maxAgeMs: 7 * DAY });
  // An empty queue removes its key instead of storing an empty list.
  expect(openKeyValue("mavu.analytics.queue").getAllKeys()).toEqual([]);
});

test("a flush removes what the transport answered for and keeps what came meanwhile", async () => {
  let answer = (_result: SendResult) => {};
  // The promise stays open until the test calls `answer`, which holds the flush midway.
  send.mockReset().mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)));
  const queue = createQueue({ flushAt: 3 });
  for (const id of ["a", "b", "c"]) await queue.track(tracked(id));
  await vi.waitFor(() => expect(send).toHaveBeenCalledOnce());
  // The third event already started a flush, and this call joins it, so `send` is still called
  // once.
  const flushed = queue.flush();
  await queue.track(tracked("d"));
  answer({ deliveredMessageIds: ["a"], droppedMessageIds: ["b"] });
  await flushed;
  expect(send).toHaveBeenCalledOnce();
  // "a" was delivered and "b" dropped; "c" got no answer and "d" came during the flush, so both
  // stay.
  expect(stored()).toEqual(["c", "d"]);
});

test("the timer flushes, and an empty queue asks nothing of the transport", async () => {
  send.mockReset().mockResolvedValue({ deliveredMessageIds: ["a"] });
  const queue = createQueue({ flushIntervalMs: 30_000 });
  queue.configure(createFakeClient().client);
  await queue.track(tracked("a"));
  // Three intervals pass: the first sends "a", the other two find nothing to send.
  await vi.advanceTimersByTimeAsync(90_000);
  expect(send).toHaveBeenCalledOnce();
  await queue.shutdown();
  expect(vi.getTimerCount()).toBe(0);
});

test("events wait untried while the phone is offline", async () => {
  send.mockReset().mockResolvedValue({ deliveredMessageIds: ["a"] });
  let isOffline = true;
  const queue = createQueue({ flushAt: 1, isOffline: () => isOffline });
  // The threshold of 1 starts a flush at once, but it ends before reaching the transport.
  await queue.track(tracked("a"));
  await queue.flush();
  expect(send).not.toHaveBeenCalled();
  isOffline = false;
  await queue.flush();
  expect(stored()).toEqual([]);
});

test("a stored queue that can't be read is removed", () => {
  const instance = openKeyValue("mavu.analytics.queue");
  // Cut-off JSON, as the parser would reject it.
  instance.set("events", "[{");
  expect(new KeyValueQueueStorage().getQueue()).toEqual([]);
  expect(instance.getAllKeys()).toEqual([]);
});
