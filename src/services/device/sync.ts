import type { DeviceBody } from "#/src/api/types";
import type { Logger } from "#/src/foundation/logger";

/** Why the device is registered anew. */
export type DeviceSyncSource = "mount" | "foreground" | "permissions" | "token_change" | "voip";

const DEFAULT_FOREGROUND_THROTTLE_MS = 300_000;

interface DeviceSyncOptions {
  buildPayload(): DeviceBody;
  /** Settles when nothing more will be tried. */
  upsert(payload: DeviceBody): Promise<unknown>;
  logger: Logger;
  foregroundThrottleMs?: number;
}

/** One registration at a time: what is asked for meanwhile becomes one more, with the newest facts. */
export function createDeviceSync({
  buildPayload,
  upsert,
  logger,
  foregroundThrottleMs = DEFAULT_FOREGROUND_THROTTLE_MS,
}: DeviceSyncOptions): (source: DeviceSyncSource) => void {
  let isInFlight = false;
  let pending: DeviceSyncSource | undefined;
  let lastForegroundSync = 0;

  async function sync(source: DeviceSyncSource): Promise<void> {
    if (isInFlight) {
      // "foreground" replaces no other source: it may be throttled, and then a change would never be sent.
      if (source !== "foreground" || !pending) pending = source;
      return;
    }
    if (source === "foreground") {
      const now = Date.now();
      if (now - lastForegroundSync < foregroundThrottleMs) {
        logger.debug("foreground sync throttled");
        return;
      }
      lastForegroundSync = now;
    }
    isInFlight = true;
    await send(source);
    isInFlight = false;
    const next = pending;
    pending = undefined;
    if (next) sync(next);
  }

  async function send(source: DeviceSyncSource): Promise<void> {
    let payload: DeviceBody;
    try {
      payload = buildPayload();
    } catch (error) {
      logger.error("device sync payload build failed", { source, error });
      return;
    }
    logger.info("device sync", { source });
    await upsert(payload).catch(() => {});
  }

  return (source) => void sync(source);
}
