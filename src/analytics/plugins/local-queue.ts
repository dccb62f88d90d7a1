/*
 * Wires the persistent event queue to the analytics backend. Events wait in key-value storage and
 * go out in batches over HTTP, with the user's token and the app's key; the debug config can
 * shorten the wait and switch on a log line for each flush.
 */
import { onlineManager } from "@tanstack/react-query";
import { httpFetch } from "#/src/api/http-fetch";
import { getJwt } from "#/src/api/jwt-cache";
import { envConfig } from "#/src/foundation/environment";
import { getAnalyticsDebugConfig } from "../debug-config";
import { analyticsLogger } from "../logger";
import { LocalQueuePlugin } from "../queue";
import { KeyValueAnalyticsRetryStateStorage, KeyValueQueueStorage } from "../storage";
import { BackendBatchTransport } from "../transport";

const createAnalyticsTransport = () =>
  new BackendBatchTransport({
    endpoint: `${envConfig.analytics.baseURL}/api/v1/analytics/batch`,
    fetch: httpFetch,
    getAuthToken: getJwt,
    getHeaders: () => ({ "X-Analytics-Key": envConfig.analytics.apiKey }),
    retryStateStorage: new KeyValueAnalyticsRetryStateStorage(),
    onDrop: (count, reason) => analyticsLogger.warn("events dropped", { count, reason }),
    onRetryBlocked: (remaining) => analyticsLogger.debug("retry blocked", { retry_in_ms: remaining }),
    onRetryScheduled: (wait, retryCount) =>
      analyticsLogger.debug("retry scheduled", { retry_count: retryCount, retry_in_ms: wait }),
  });

/**
 * Events are kept for 7 days, that is 604,800,000 ms, and sent at 20 waiting events or every 30
 * seconds, whichever comes first.
 */
export const createLocalQueuePlugin = () =>
  new LocalQueuePlugin(new KeyValueQueueStorage(), {
    maxEvents: 1000,
    maxAgeMs: 7 * 24 * 60 * 60 * 1000,
    flushAt: 20,
    // Undefined makes the queue fall back to `flushAt`; with the debug switch on, one waiting
    // event is enough.
    getFlushAt: () => (getAnalyticsDebugConfig().flushEveryEvent ? 1 : undefined),
    flushIntervalMs: 30_000,
    isOffline: () => !onlineManager.isOnline(),
    transport: createAnalyticsTransport(),
    // Receives all events offered in the flush, so the count can exceed the number delivered.
    onFlush: (events) => {
      if (getAnalyticsDebugConfig().enabled)
        analyticsLogger.info("local queue flush completed", { event_count: events.length });
    },
  });
