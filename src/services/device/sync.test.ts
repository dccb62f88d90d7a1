/*
 * Drives the sync function with fake timers and an upsert that stays open until the test resolves
 * it, so overlap and throttling can be staged step by step.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { DeviceBody } from "#/src/api/types";
import { getLogger } from "#/src/foundation/logger";
import { createDeviceSync, type DeviceSyncSource } from "./sync";

/**
 * Moves no time forward but lets waiting promise callbacks run, so a follow-up sync can start.
 */
const settled = () => vi.advanceTimersByTimeAsync(0);

/**
 * One resolver per upsert, in the order they were sent.
 */
let finish: (() => void)[];
let sent: number;
let sync: (source: DeviceSyncSource) => void;
const buildPayload = vi.fn(() => ({}) as DeviceBody);

beforeEach(() => {
  vi.useFakeTimers();
  finish = [];
  sent = 0;
  buildPayload.mockClear();
  // A new instance per test, since the throttle clock and the waiting source live inside it.
  sync = createDeviceSync({
    buildPayload,
    upsert: () => {
      sent++;
      return new Promise((resolve) => finish.push(() => resolve(undefined)));
    },
    logger: getLogger("test"),
  });
});

test("what changes during a registration is sent once more, with the newest facts", async () => {
  sync("mount");
  sync("permissions");
  sync("permissions");
  // The upsert is reached without any waiting, and both later requests share one waiting slot.
  expect(sent).toBe(1);
  finish[0]?.();
  await settled();
  expect(sent).toBe(2);
  expect(buildPayload).toHaveBeenCalledTimes(2);
  finish[1]?.();
  await settled();
  expect(sent).toBe(2);
});

test("a return to the app registers at most once in five minutes", async () => {
  const returnToApp = async () => {
    sync("foreground");
    finish.at(-1)?.();
    await settled();
  };
  await returnToApp();
  await returnToApp();
  expect(sent).toBe(1);
  // Exactly the throttle time is enough, because the check is a strict less-than.
  vi.advanceTimersByTime(300_000);
  await returnToApp();
  expect(sent).toBe(2);
});

test("a new push token isn't lost to a throttled return to the app", async () => {
  sync("foreground");
  finish[0]?.();
  await settled();
  sync("permissions");
  sync("token_change");
  // Must not replace the waiting "token_change": as "foreground" it would be throttled, and the
  // count would stop at 2.
  sync("foreground");
  finish[1]?.();
  await settled();
  expect(sent).toBe(3);
});

test("a phone that cannot describe itself doesn't stop later registrations", async () => {
  buildPayload.mockImplementationOnce(() => {
    throw new Error("no module");
  });
  sync("mount");
  await settled();
  expect(sent).toBe(0);
  // Goes out at once, which shows that the failed build released the in-flight flag.
  sync("permissions");
  expect(sent).toBe(1);
});
