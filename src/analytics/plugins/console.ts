/*
 * Logs events for debugging after enrichment and the destinations have finished. The three
 * handlers share `write`, which checks the debug settings, picks the details to show and returns
 * the event unchanged.
 */
import { type AnalyticsDebugConfig, getAnalyticsDebugConfig } from "../debug-config";
import type { AnalyticsEvent, Properties } from "../event";
import { analyticsLogger } from "../logger";
import type { AnalyticsPlugin } from "../plugin";

/**
 * Left out unless the level is "verbose". The names are matched against top-level keys, of traits
 * as well as properties.
 */
const HIDDEN_WHEN_COMPACT = new Set([
  "build",
  "client_event_id",
  "environment",
  "previous_build",
  "previous_version",
  "version",
]);

interface ConsoleConfig {
  getDebugConfig?: () => Pick<AnalyticsDebugConfig, "enabled" | "level">;
}

function describe(event: AnalyticsEvent): string {
  if (event.type === "track") return event.event;
  return event.type === "screen" ? `screen ${event.name}` : "identify";
}

export class ConsolePlugin implements AnalyticsPlugin {
  readonly name = "console";
  readonly type = "after";

  constructor(
    private readonly log: (message: string, data?: Properties) => void,
    private readonly config: ConsoleConfig = {},
  ) {}

  /**
   * Arrow fields keep `this` bound to the plugin, and their types come from the interface.
   */
  track: AnalyticsPlugin["track"] = (event) => this.write(event);
  identify: AnalyticsPlugin["identify"] = (event) => this.write(event);
  screen: AnalyticsPlugin["screen"] = (event) => this.write(event);

  private write<Event extends AnalyticsEvent>(event: Event): Event {
    // Read for each event, so a changed debug setting counts from the next one. Without a
    // `getDebugConfig` nothing is logged.
    const debug = this.config.getDebugConfig?.();
    if (debug?.enabled) {
      const details = event.type === "identify" ? event.traits : event.properties;
      const data =
        debug.level === "verbose"
          ? { ...details, device: event.context.device }
          : Object.fromEntries(Object.entries(details).filter(([key]) => !HIDDEN_WHEN_COMPACT.has(key)));
      // Compact filtering can leave nothing: an event with only `version` and `build` is logged by
      // its name alone. Verbose data has at least the `device` key.
      if (Object.keys(data).length > 0) this.log(describe(event), data);
      else this.log(describe(event));
    }
    return event;
  }
}

export const createAnalyticsConsolePlugin = () =>
  new ConsolePlugin((message, data) => analyticsLogger.info(message, data), {
    getDebugConfig: getAnalyticsDebugConfig,
  });
