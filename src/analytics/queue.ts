/*
 * Persists analytics events and sends them in batches. Each event is appended to memory and
 * storage, and a full enough queue, the timer or an outside call starts a flush; the flush offers
 * a snapshot to the transport and removes the events it reports as delivered or dropped. Memory
 * and storage are kept in step by calling `persist` after each change to `events`. An event
 * without an answer stays for the next flush.
 */
import type { AnalyticsClient } from "./client";
import type { AnalyticsEvent } from "./event";
import { DestinationPlugin } from "./plugin";
import type { SendResult } from "./transport";

const DEFAULT_MAX_EVENTS = 1000;

interface QueueStorage {
  getQueue(): AnalyticsEvent[];
  setQueue(events: AnalyticsEvent[]): void;
  clear(): void;
}

interface LocalQueueConfig {
  maxEvents?: number;
  maxAgeMs?: number;
  flushAt: number;
  /** Asked at every event; its answer, if any, stands in for `flushAt`. */
  getFlushAt?: () => number | undefined;
  flushIntervalMs?: number;
  /** While it answers true, nothing is sent: each failed attempt would count towards giving the events up. */
  isOffline?: () => boolean;
  transport?: { send(events: AnalyticsEvent[]): Promise<SendResult> };
  onFlush?: (events: AnalyticsEvent[]) => void;
}

/** Keeps events on the device, oldest first, until the transport has answered for them. */
export class LocalQueuePlugin extends DestinationPlugin {
  private events: AnalyticsEvent[];
  private timer: ReturnType<typeof setInterval> | undefined;
  private running: Promise<void> | undefined;

  constructor(
    private readonly storage: QueueStorage,
    private readonly config: LocalQueueConfig,
  ) {
    super("local-queue");
    // Events from an earlier run may have grown too old or too many, so they are pruned and the
    // result is written back.
    this.events = this.prune(storage.getQueue());
    this.persist();
  }

  override configure(client: AnalyticsClient): void {
    super.configure(client);
    // A second `configure` keeps the running timer; without this check the first interval could no
    // longer be cleared.
    if (this.config.flushIntervalMs === undefined || this.timer !== undefined) return;
    this.timer = setInterval(this.flushInBackground, this.config.flushIntervalMs);
  }

  protected override deliverTrack = (event: AnalyticsEvent) => this.enqueue(event);
  protected override deliverIdentify = (event: AnalyticsEvent) => this.enqueue(event);
  protected override deliverScreen = (event: AnalyticsEvent) => this.enqueue(event);

  /** Flushes never overlap: a call during a flush waits for the running one. */
  override flush(): Promise<void> {
    // `finally` clears the field after a failure too; otherwise every later flush would get the
    // same rejected promise.
    this.running ??= this.send().finally(() => {
      this.running = undefined;
    });
    return this.running;
  }

  override async reset(): Promise<void> {
    // A flush under way can't bring the old events back, as it later filters the current list.
    this.events = [];
    this.persist();
    await super.reset();
  }

  override async shutdown(): Promise<void> {
    // Stops the timer without a last flush; waiting events stay in storage for the next start.
    clearInterval(this.timer);
    this.timer = undefined;
    await super.shutdown();
  }

  private enqueue(event: AnalyticsEvent): void {
    // The new event goes to the end, so pruning by number removes the oldest.
    this.events = this.prune([...this.events, event]);
    this.persist();
    const threshold = this.config.getFlushAt?.() ?? this.config.flushAt;
    // At or above the threshold, not just equal to it: events that stayed after a flush may
    // already exceed it.
    if (this.events.length >= threshold) this.flushInBackground();
  }

  private async send(): Promise<void> {
    await super.flush();
    this.events = this.prune(this.events);
    // Pruning may have removed the last events, and `persist` then clears the storage.
    if (this.events.length === 0) return this.persist();
    const { transport, onFlush, isOffline } = this.config;
    // Events are kept when nobody is there to take them or the phone is offline.
    if ((!transport && !onFlush) || isOffline?.()) return;

    const offered = [...this.events];
    // If this throws, the lines below don't run and all events stay queued.
    const result = await transport?.send(offered);
    onFlush?.(offered);
    // With a transport, only the ids it names are done: of a, b and c, with a delivered and b
    // dropped, c remains. Without one, `onFlush` was the receiver and everything offered is done.
    const done = new Set(
      transport
        ? [...(result?.deliveredMessageIds ?? []), ...(result?.droppedMessageIds ?? [])]
        : offered.map((event) => event.message_id),
    );
    // Filters the current list, not `offered`, so events added while the transport was working
    // survive.
    this.events = this.events.filter((event) => !done.has(event.message_id));
    this.persist();
  }

  /** Ignores a failure: the events stay queued, and the next flush sends them again. */
  private flushInBackground = () => void this.flush().catch(() => {});

  /**
   * An event exactly `maxAgeMs` old is kept. A timestamp that can't be parsed gives NaN, which
   * fails the comparison, so with an age limit that event is removed. With `maxEvents` 3, a to d
   * become b to d.
   */
  private prune(events: AnalyticsEvent[]): AnalyticsEvent[] {
    const { maxAgeMs, maxEvents = DEFAULT_MAX_EVENTS } = this.config;
    const now = Date.now();
    const fresh =
      maxAgeMs === undefined
        ? events
        : events.filter((event) => now - Date.parse(event.timestamp) <= maxAgeMs);
    return fresh.slice(-maxEvents);
  }

  private persist(): void {
    if (this.events.length > 0) this.storage.setQueue(this.events);
    else this.storage.clear();
  }
}
