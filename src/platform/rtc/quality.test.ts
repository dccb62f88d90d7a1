import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { wait } from "#/packages/core/wait";
import { createQualityReports } from "./quality";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it("tells how long the line really takes, and asks it only while somebody looks at a call", async () => {
  const live: string[] = [];
  const askLine = vi.fn(() => wait(120));
  const { listeners } = createQualityReports(() => live, askLine);
  const told = vi.fn();
  const handle = listeners.addCallStatsChangedListener(told);
  await vi.advanceTimersByTimeAsync(5000);
  expect(askLine).not.toHaveBeenCalled();

  live.push("call-1");
  await vi.advanceTimersByTimeAsync(2500);
  expect(told).toHaveBeenCalledExactlyOnceWith("call-1", { localAudioStats: { roundTripTime: 120 } });
  listeners.removeCallStatsChangedListener(handle);
  expect(vi.getTimerCount()).toBe(0);
});
