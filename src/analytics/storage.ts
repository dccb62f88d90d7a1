import { type KeyValueInstance, openKeyValue } from "#/src/platform/key-value";
import { ANALYTICS_LAST_USER_ID_KEY } from "./client";
import type { AnalyticsEvent } from "./event";
import type { AnalyticsStorage } from "./traits";
import type { RetryState } from "./transport";

const TRAITS = "mavu.analytics.traits";
const EVENTS_KEY = "events";
const RETRY_KEY = "state";

const queue = openKeyValue("mavu.analytics.queue");
const lifecycle = openKeyValue("mavu.analytics.lifecycle");
const retry = openKeyValue("mavu.analytics.retry");

class KeyValueAnalyticsStorage implements AnalyticsStorage {
  constructor(private readonly instance: KeyValueInstance) {}

  get = (key: string) => this.instance.getString(key) ?? null;
  set = (key: string, value: string) => this.instance.set(key, value);
  clear = () => this.instance.clearAll();
}

export class KeyValueTraitStorage extends KeyValueAnalyticsStorage {
  constructor() {
    super(openKeyValue(TRAITS));
  }
}

export class KeyValueAnalyticsLifecycleStorage extends KeyValueAnalyticsStorage {
  constructor() {
    super(lifecycle);
  }
}

export class KeyValueQueueStorage {
  getQueue(): AnalyticsEvent[] {
    const stored = readJSON(queue, EVENTS_KEY);
    return Array.isArray(stored) ? stored : [];
  }

  /** A full disk must not cost the events in memory. */
  setQueue(events: AnalyticsEvent[]): void {
    try {
      queue.set(EVENTS_KEY, JSON.stringify(events));
    } catch {}
  }

  clear(): void {
    queue.clearAll();
  }
}

export class KeyValueAnalyticsRetryStateStorage {
  get(): RetryState | null {
    return readJSON(retry, RETRY_KEY) as RetryState | null;
  }

  set(state: RetryState): void {
    retry.set(RETRY_KEY, JSON.stringify(state));
  }

  clear(): void {
    retry.remove(RETRY_KEY);
  }
}

/** A text that doesn't parse is removed and counts as absent. */
function readJSON(instance: KeyValueInstance, key: string): unknown {
  const text = instance.getString(key);
  if (text === undefined) return null;
  try {
    return JSON.parse(text);
  } catch {
    instance.remove(key);
    return null;
  }
}

/** The user of the last run, known before anybody is identified in this one. */
export function getPersistedAnalyticsUserId(): string | null {
  return openKeyValue(TRAITS).getString(ANALYTICS_LAST_USER_ID_KEY) ?? null;
}

/** A former install of the app left these properties behind. */
export function getLegacySegmentAppInfo(): { source: "segment" } | null {
  const keys = openKeyValue("user-properties").getAllKeys();
  const known = ["userUid", "environment", "createdAt", "countryCode"];
  return known.some((key) => keys.includes(key)) ? { source: "segment" } : null;
}
