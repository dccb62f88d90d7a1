import type { CallStats, MavuRtc } from "./contract";

const MEASURE_MS = 2000;

type Listeners = Pick<
  MavuRtc,
  | "addQualityWarningsChangedListener"
  | "removeQualityWarningsChangedListener"
  | "addCallStatsChangedListener"
  | "removeCallStatsChangedListener"
>;

/** The line's warnings and statistics, which testers see. Statistics are measured only while somebody listens. */
export function createQualityReports(liveIds: () => string[], askLine: () => Promise<void>) {
  const warned = new Map<number, (callId: string, warnings: string[]) => void>();
  const measured = new Map<number, (callId: string, stats: CallStats) => void>();
  let lastHandle = 0;
  let clock: ReturnType<typeof setInterval> | undefined;

  async function measure(): Promise<void> {
    if (liveIds().length === 0) return;
    const askedAt = Date.now();
    await askLine();
    const stats = { localAudioStats: { roundTripTime: Date.now() - askedAt } };
    for (const tell of measured.values()) for (const callId of liveIds()) tell(callId, stats);
  }

  const listeners: Listeners = {
    addQualityWarningsChangedListener(listener) {
      warned.set(++lastHandle, listener);
      return lastHandle;
    },
    removeQualityWarningsChangedListener: (handle) => void warned.delete(handle),
    addCallStatsChangedListener(listener) {
      measured.set(++lastHandle, listener);
      clock ??= setInterval(() => measure().catch(() => {}), MEASURE_MS);
      return lastHandle;
    },
    removeCallStatsChangedListener(handle) {
      measured.delete(handle);
      if (measured.size > 0) return;
      clearInterval(clock);
      clock = undefined;
    },
  };
  return {
    listeners,
    warn(warnings: string[]): void {
      for (const tell of warned.values()) for (const callId of liveIds()) tell(callId, warnings);
    },
  };
}
