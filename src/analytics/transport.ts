import type { AnalyticsEvent } from "./event";

const DEFAULT_RETRY_POLICY = {
  maxRetryCount: 5,
  maxRetryDurationMs: 24 * 60 * 60 * 1000,
  baseBackoffMs: 1000,
  maxBackoffMs: 60_000,
  jitterRatio: 0.2,
  maxRetryAfterMs: 5 * 60 * 1000,
};

type RetryPolicy = typeof DEFAULT_RETRY_POLICY;

/** A run of failed sends; it outlasts a restart of the app. */
export interface RetryState {
  waitUntilTime: number;
  retryCount: number;
  firstFailureTime: number | null;
}

const IDLE: RetryState = { waitUntilTime: 0, retryCount: 0, firstFailureTime: null };
const DEFAULT_BATCH_SIZE = 100;
const REQUEST_TIMEOUT_MS = 30_000;

export interface SendResult {
  deliveredMessageIds?: string[];
  droppedMessageIds?: string[];
}

type DropReason = "permanent" | "retry_limit";

interface BackendBatchTransportConfig {
  endpoint: string;
  fetch?: (url: string, init: RequestInit) => Promise<Response>;
  getAuthToken?: () => Promise<string | null | undefined>;
  getHeaders?: () => Record<string, string>;
  retryStateStorage?: { get(): RetryState | null; set(state: RetryState): void; clear(): void };
  retry?: Partial<RetryPolicy>;
  maxBatchSize?: number;
  onDrop?: (count: number, reason: DropReason) => void;
  onRetryBlocked?: (remainingMs: number) => void;
  onRetryScheduled?: (waitMs: number, retryCount: number) => void;
}

type Outcome =
  | { kind: "success" | "permanent" | "transient" }
  | { kind: "rate_limit" /** How long the server wants to be left alone. */; waitMs: number };

/** Uploads events in batches and sorts out what became of each: delivered, refused for good, or to be tried again. */
export class BackendBatchTransport {
  private readonly policy: RetryPolicy;
  private state: RetryState;

  constructor(private readonly config: BackendBatchTransportConfig) {
    this.policy = { ...DEFAULT_RETRY_POLICY, ...config.retry };
    this.state = config.retryStateStorage?.get() ?? IDLE;
  }

  async send(events: AnalyticsEvent[]): Promise<SendResult> {
    if (events.length === 0) {
      this.becomeIdle();
      return {};
    }
    const remaining = this.state.waitUntilTime - Date.now();
    if (remaining > 0) {
      this.config.onRetryBlocked?.(remaining);
      return {};
    }

    const batches = inBatches(events, this.config.maxBatchSize ?? DEFAULT_BATCH_SIZE);
    const outcomes = await Promise.all(batches.map((batch) => this.upload(batch)));

    const delivered: string[] = [];
    const dropped: string[] = [];
    const pending: string[] = [];
    let retryDelay: number | undefined;
    outcomes.forEach((outcome, index) => {
      const ids = (batches[index] ?? []).map((event) => event.message_id).filter(Boolean);
      const list = { success: delivered, permanent: dropped, transient: pending, rate_limit: pending };
      list[outcome.kind].push(...ids);
      if (outcome.kind === "rate_limit") retryDelay = outcome.waitMs;
    });
    const refused = dropped.length;

    if (pending.length === 0) {
      this.becomeIdle();
    } else {
      const transient = outcomes.some((outcome) => outcome.kind === "transient");
      if (!this.scheduleRetry(retryDelay, transient)) {
        dropped.push(...pending);
        this.config.onDrop?.(pending.length, "retry_limit");
      }
    }
    if (refused > 0) this.config.onDrop?.(refused, "permanent");
    return { deliveredMessageIds: delivered, droppedMessageIds: dropped };
  }

  private async upload(batch: AnalyticsEvent[]): Promise<Outcome> {
    const fetch = this.config.fetch ?? globalThis.fetch;
    // Without a limit of its own, one upload that never answers would hold back every later one.
    const abort = new AbortController();
    const timeout = setTimeout(() => abort.abort(), REQUEST_TIMEOUT_MS);
    try {
      const response = await fetch(this.config.endpoint, {
        method: "POST",
        headers: await this.headers(),
        body: JSON.stringify({ batch, sentAt: new Date().toISOString() }),
        keepalive: true,
        signal: abort.signal,
      });
      return this.classify(response);
    } catch {
      return { kind: "transient" };
    } finally {
      clearTimeout(timeout);
    }
  }

  private async headers(): Promise<Record<string, string>> {
    const token = await this.config.getAuthToken?.();
    return {
      "Content-Type": "application/json; charset=utf-8",
      ...this.config.getHeaders?.(),
      ...(token && { Authorization: `Bearer ${token}` }),
      ...(this.state.retryCount > 0 && { "X-Retry-Count": String(this.state.retryCount) }),
    };
  }

  private classify(response: Response): Outcome {
    if (response.ok) return { kind: "success" };
    if (response.status === 429) {
      const { maxRetryAfterMs } = this.policy;
      const asked = parseRetryAfter(response.headers.get("Retry-After"));
      return { kind: "rate_limit", waitMs: Math.min(asked ?? maxRetryAfterMs, maxRetryAfterMs) };
    }
    return { kind: response.status >= 500 && response.status <= 599 ? "transient" : "permanent" };
  }

  /** False when this run of failures has gone on for too long; the caller then gives its events up. */
  private scheduleRetry(retryDelay: number | undefined, transient: boolean): boolean {
    const now = Date.now();
    const retryCount = this.state.retryCount + 1;
    const firstFailureTime = this.state.firstFailureTime ?? now;
    const { maxRetryCount, maxRetryDurationMs } = this.policy;
    if (retryCount > maxRetryCount || now - firstFailureTime > maxRetryDurationMs) {
      this.becomeIdle();
      return false;
    }
    const wait = retryDelay ?? (transient ? this.backoff(retryCount) : 0);
    this.state = { waitUntilTime: now + wait, retryCount, firstFailureTime };
    this.config.retryStateStorage?.set(this.state);
    this.config.onRetryScheduled?.(wait, retryCount);
    return true;
  }

  private backoff(retryCount: number): number {
    const { baseBackoffMs, maxBackoffMs, jitterRatio } = this.policy;
    const delay = Math.min(baseBackoffMs * 2 ** (retryCount - 1), maxBackoffMs);
    return delay + delay * jitterRatio * Math.random();
  }

  private becomeIdle(): void {
    this.state = IDLE;
    this.config.retryStateStorage?.clear();
  }
}

function inBatches(events: AnalyticsEvent[], size: number): AnalyticsEvent[][] {
  const batches: AnalyticsEvent[][] = [];
  for (let start = 0; start < events.length; start += size) batches.push(events.slice(start, start + size));
  return batches;
}

/** Seconds or a date, as the header allows; nothing when it can't be read. */
function parseRetryAfter(value: string | null): number | undefined {
  if (!value) return undefined;
  const seconds = Number(value);
  if (Number.isFinite(seconds) && seconds >= 0) return seconds * 1000;
  const date = Date.parse(value);
  return Number.isNaN(date) ? undefined : Math.max(0, date - Date.now());
}
