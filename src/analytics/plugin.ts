/*
 * Defines what a plugin is and the order in which plugins see an event.
 * `AnalyticsTimeline.process` passes an event through the enrichment plugins in turn, then gives
 * the result to all destinations at once, and to the "after" plugins when the destinations have
 * settled. Plugin calls made by `process` and `callAll` go through `guard`, so a failure ends in
 * `onError` instead of stopping the rest. `DestinationPlugin` turns optional `deliver…` methods
 * into the handlers the timeline calls.
 */
import type { AnalyticsClient } from "./client";
import type { AnalyticsEvent, IdentifyEvent, ScreenEvent, TrackEvent } from "./event";

/**
 * An enrichment handler returns the event that the next plugin should see; `undefined` keeps the
 * one it was given. For the later stages the timeline ignores the result.
 */
type Handler<Event> = (event: Event) => Event | undefined | Promise<Event | undefined>;

export interface AnalyticsPlugin {
  readonly name: string;
  /**
   * Decides when `process` calls the plugin. A "utility" plugin is in none of its stages, so it
   * gets no events and takes part through `configure`, `flush`, `reset` and `shutdown`.
   */
  readonly type: "enrichment" | "destination" | "after" | "utility";
  configure?(client: AnalyticsClient): void;
  track?: Handler<TrackEvent>;
  identify?: Handler<IdentifyEvent>;
  screen?: Handler<ScreenEvent>;
  flush?(): void | Promise<void>;
  reset?(): void | Promise<void>;
  shutdown?(): void | Promise<void>;
}

export type PluginErrorHandler = (plugin: AnalyticsPlugin, error: unknown) => void;

/** The base of plugins that send events somewhere. A subclass defines `deliver…` for the types of event it sends. */
export abstract class DestinationPlugin implements AnalyticsPlugin {
  readonly type = "destination";

  constructor(readonly name: string) {}

  protected deliverTrack?(event: TrackEvent): void | Promise<void>;
  protected deliverIdentify?(event: IdentifyEvent): void | Promise<void>;
  protected deliverScreen?(event: ScreenEvent): void | Promise<void>;

  configure(_client: AnalyticsClient): void {}

  async track(event: TrackEvent): Promise<TrackEvent> {
    // A subclass without this method simply lets the event pass. A rejected delivery is not caught
    // here but travels to the timeline's `guard`.
    await this.deliverTrack?.(event);
    return event;
  }

  async identify(event: IdentifyEvent): Promise<IdentifyEvent> {
    await this.deliverIdentify?.(event);
    return event;
  }

  async screen(event: ScreenEvent): Promise<ScreenEvent> {
    await this.deliverScreen?.(event);
    return event;
  }

  async flush(): Promise<void> {}

  async reset(): Promise<void> {}

  async shutdown(): Promise<void> {}
}

/** Runs each event through the plugins: enrichment one by one, then destinations, then whatever comes after. */
export class AnalyticsTimeline {
  private plugins: AnalyticsPlugin[] = [];

  constructor(private readonly onError?: PluginErrorHandler) {}

  add(plugin: AnalyticsPlugin, client: AnalyticsClient): void {
    // Added before it is configured, so a plugin whose `configure` throws is reported but stays in
    // the list.
    this.plugins.push(plugin);
    try {
      plugin.configure?.(client);
    } catch (error) {
      this.onError?.(plugin, error);
    }
  }

  async remove(plugin: AnalyticsPlugin): Promise<void> {
    // Makes a new array instead of changing the old one, so a loop already under way keeps its own
    // list. The plugin's `shutdown` is not called here.
    this.plugins = this.plugins.filter((each) => each !== plugin);
  }

  async process(event: AnalyticsEvent): Promise<void> {
    let enriched = event;
    for (const plugin of this.ofType("enrichment")) {
      // Must be awaited one at a time, since each plugin builds on the event left by the one
      // before. If a plugin fails or has no handler, the result is `undefined` and the last good
      // event goes on.
      enriched = (await this.guard(plugin, () => handle(plugin, enriched))) ?? enriched;
    }
    for (const type of ["destination", "after"] as const) {
      // Waits for the slowest destination before "after" plugins start. `guard` turns failures
      // into `undefined`, so one rejection doesn't cut the wait short.
      await Promise.all(
        this.ofType(type).map((plugin) => this.guard(plugin, () => handle(plugin, enriched))),
      );
    }
  }

  /**
   * These are arrow fields so that they keep their `this` when handed around as plain functions.
   */
  flush = () => this.callAll("flush");
  reset = () => this.callAll("reset");
  shutdown = () => this.callAll("shutdown");

  private ofType(type: AnalyticsPlugin["type"]): AnalyticsPlugin[] {
    return this.plugins.filter((plugin) => plugin.type === type);
  }

  private async callAll(method: "flush" | "reset" | "shutdown"): Promise<void> {
    await Promise.all(this.plugins.map((plugin) => this.guard(plugin, () => plugin[method]?.())));
  }

  /** One plugin's failure is reported and costs the others nothing. */
  private async guard<Result>(
    plugin: AnalyticsPlugin,
    work: () => Result,
  ): Promise<Awaited<Result> | undefined> {
    try {
      // The `await` has to stay inside the `try`: returning the bare promise would let a rejection
      // slip past the `catch`.
      return await work();
    } catch (error) {
      this.onError?.(plugin, error);
      return undefined;
    }
  }
}

function handle(plugin: AnalyticsPlugin, event: AnalyticsEvent) {
  switch (event.type) {
    case "track":
      return plugin.track?.(event);
    case "identify":
      return plugin.identify?.(event);
    case "screen":
      return plugin.screen?.(event);
  }
}
