/*
 * Delivers tracked events and screen views to Facebook's native event log. Tracked events need a
 * Facebook route in the destination table, while screens have a switch of their own; both then
 * meet in `log`, which brings the native debug setting up to date before it sends the cleaned
 * parameters. The factory at the end binds the class to the real bridge and debug config.
 */
import { getAnalyticsDebugConfig } from "../debug-config";
import { analyticsDestinationRoutes, type DestinationRoutes } from "../destination-routes";
import type { Properties, ScreenEvent, TrackEvent } from "../event";
import { logFacebookEvent, setFacebookDebugLoggingEnabled } from "../native-bridge";
import { DestinationPlugin } from "../plugin";
import { createOnChange, takeParameters } from "./parameters";

type Value = string | number;

interface FacebookAppEventsConfig {
  enabled: boolean;
  trackScreens: () => boolean;
  debugLoggingEnabled: () => boolean;
  destinations: DestinationRoutes;
  setDebugLoggingEnabled: (enabled: boolean) => Promise<void>;
  logEvent: (name: string, parameters: Record<string, Value>) => Promise<void>;
}

/**
 * Keeps strings and numbers and leaves out booleans, nulls, objects and the key "event": `{ event:
 * "x", plan: "a", trial: true }` becomes `{ plan: "a" }`.
 */
const cleanParameters = (properties: Properties) =>
  takeParameters<Value>(properties, (key, value) =>
    key !== "event" && (typeof value === "string" || typeof value === "number") ? [key, value] : undefined,
  );

export class FacebookAppEventsPlugin extends DestinationPlugin {
  private readonly applyDebugLogging: (enabled: boolean) => Promise<void>;

  constructor(private readonly config: FacebookAppEventsConfig) {
    super("facebook-app-events");
    // Remembers the last value, so the native setter is called for the first event and after a
    // change, not for each event.
    this.applyDebugLogging = createOnChange(config.setDebugLoggingEnabled);
  }

  protected override async deliverTrack(event: TrackEvent): Promise<void> {
    const route = this.config.destinations[event.event]?.facebook;
    if (!this.config.enabled || !route) return;
    // Dots become underscores before the cut to 40 characters: "call.started" is logged as
    // "call_started".
    await this.log(route.eventName.replaceAll(".", "_").slice(0, 40), event.properties);
  }

  protected override async deliverScreen(event: ScreenEvent): Promise<void> {
    if (!this.config.enabled || !this.config.trackScreens()) return;
    // "Viewed " and " Screen" take 7 characters each, so 26 for the name keep the whole within the
    // same 40.
    await this.log(`Viewed ${event.name.slice(0, 26)} Screen`, event.properties);
  }

  private async log(name: string, properties: Properties): Promise<void> {
    // Awaited first, so that the event is logged under the current debug setting.
    await this.applyDebugLogging(this.config.debugLoggingEnabled());
    await this.config.logEvent(name, cleanParameters(properties));
  }
}

export const createFacebookAppEventsPlugin = () =>
  new FacebookAppEventsPlugin({
    enabled: true,
    // A function rather than a value: the switch is read at each screen view, not once at
    // creation.
    trackScreens: () => getAnalyticsDebugConfig().facebookScreenEventsEnabled,
    debugLoggingEnabled: () => getAnalyticsDebugConfig().facebookNativeDebugLoggingEnabled,
    destinations: analyticsDestinationRoutes,
    setDebugLoggingEnabled: setFacebookDebugLoggingEnabled,
    logEvent: logFacebookEvent,
  });
