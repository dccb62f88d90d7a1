/*
 * Sends routed track events and the user id to AppsFlyer. `deliverTrack` looks up the event's
 * route, applies consent and debug settings, then logs the event under the route's name with
 * cleaned values. `deliverIdentify` applies the same settings before setting the user, and `reset`
 * clears the user again. The native calls come in through the config, which lets tests replace
 * them.
 */
import { getAnalyticsDebugConfig } from "../debug-config";
import { analyticsDestinationRoutes, type DestinationRoutes } from "../destination-routes";
import type { IdentifyEvent, Properties, TrackEvent } from "../event";
import {
  type AppsFlyerConsentSettings,
  logAppsFlyerEvent,
  setAppsFlyerConsent,
  setAppsFlyerCustomerUserId,
  setAppsFlyerDebugLoggingEnabled,
} from "../native-bridge";
import { DestinationPlugin } from "../plugin";
import { createOnChange, takeParameters } from "./parameters";

type Value = string | number | boolean;

interface AppsFlyerConfig {
  enabled: boolean;
  debugLoggingEnabled: () => boolean;
  destinations: DestinationRoutes;
  setConsent: (settings: AppsFlyerConsentSettings) => Promise<void>;
  setCustomerUserId: (id: string | null) => Promise<void>;
  logEvent: (name: string, values: Record<string, Value>) => Promise<void>;
  setDebugLoggingEnabled: (enabled: boolean) => Promise<void>;
  getAdvertiserTrackingEnabled: () => boolean;
}

const consentSettings = (granted: boolean): AppsFlyerConsentSettings => ({
  isUserSubjectToGdpr: false,
  hasConsentForDataUsage: true,
  hasConsentForAdsPersonalization: granted,
  hasConsentForAdStorage: granted,
});

const getAdTrackingConsentGranted = () => true;
const getAppsFlyerConsentSettings = () => consentSettings(getAdTrackingConsentGranted());
export const syncAppsFlyerConsent = () => setAppsFlyerConsent(getAppsFlyerConsentSettings());

/**
 * Each character outside letters, digits and underscore becomes one underscore, so "9
 * Lives.bought" becomes "9_lives_bought". The result is cut at 45 characters.
 */
const cleanEventName = (name: string) =>
  name
    .toLowerCase()
    .replace(/[^A-Za-z0-9_]/g, "_")
    .slice(0, 45);

/**
 * A currency such as "usd " comes out as "USD"; other strings are cut at 100 characters. Lists,
 * objects and null give `undefined`, which makes the caller drop the entry.
 */
function cleanValue(key: string, value: unknown): Value | undefined {
  if (typeof value === "string")
    return key === "af_currency" ? value.toUpperCase().slice(0, 3) : value.slice(0, 100);
  return typeof value === "number" || typeof value === "boolean" ? value : undefined;
}

function cleanValues(properties: Properties): Record<string, Value> {
  const values = takeParameters(properties, (name, value) => {
    // Trimmed before the value is cleaned, so that " af_currency " still gets the currency rule. A
    // name of spaces alone becomes empty and is dropped.
    const key = name.trim();
    const cleaned = cleanValue(key, value);
    return key && cleaned !== undefined ? [key, cleaned] : undefined;
  });
  // Runs on the trimmed names. Revenue of 9.99 without a currency gets "USD", while revenue given
  // as a string is left without one.
  if (typeof values.af_revenue === "number" && !values.af_currency) values.af_currency = "USD";
  return values;
}

export class AppsFlyerPlugin extends DestinationPlugin {
  private readonly applyConsent: (settings: AppsFlyerConsentSettings) => Promise<void>;
  private readonly applyDebugLogging: (enabled: boolean) => Promise<void>;

  constructor(private readonly config: AppsFlyerConfig) {
    super("appsflyer");
    // Wrapped once per plugin, because the wrapper has to remember the last value between events.
    // Two routed events with the same consent lead to one native call.
    this.applyConsent = createOnChange(config.setConsent);
    this.applyDebugLogging = createOnChange(config.setDebugLoggingEnabled);
  }

  protected override async deliverTrack(event: TrackEvent): Promise<void> {
    const route = this.config.destinations[event.event]?.appsflyer;
    // An event without a route stops here, before the settings are touched.
    if (!this.config.enabled || !route) return;
    // Awaited first so that consent is in place when the event is logged.
    await this.applySettings();
    await this.config.logEvent(
      cleanEventName(route.eventName),
      cleanValues({ ...event.properties, ...route.parameters }),
    );
  }

  protected override async deliverIdentify(event: IdentifyEvent): Promise<void> {
    await this.applySettings();
    // An empty user id is sent as null, the same value `reset` uses to clear the user.
    await this.config.setCustomerUserId(event.user_id || null);
  }

  override async reset(): Promise<void> {
    await super.reset();
    await this.config.setCustomerUserId(null);
  }

  private async applySettings(): Promise<void> {
    await this.applyConsent(consentSettings(this.config.getAdvertiserTrackingEnabled()));
    await this.applyDebugLogging(this.config.debugLoggingEnabled());
  }
}

export const createAppsFlyerPlugin = () =>
  new AppsFlyerPlugin({
    enabled: true,
    debugLoggingEnabled: () => getAnalyticsDebugConfig().appsflyerNativeDebugLoggingEnabled,
    destinations: analyticsDestinationRoutes,
    setConsent: setAppsFlyerConsent,
    setCustomerUserId: setAppsFlyerCustomerUserId,
    logEvent: logAppsFlyerEvent,
    setDebugLoggingEnabled: setAppsFlyerDebugLoggingEnabled,
    getAdvertiserTrackingEnabled: getAdTrackingConsentGranted,
  });
