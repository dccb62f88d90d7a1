/*
 * Delivers tracked events, user traits and screen views to Firebase Analytics, after fitting names
 * and values to its limits. Names pass through `cleanName` and are then checked against the
 * reserved ones; whatever has no acceptable name or value is left out without an error. The plugin
 * class decides what is sent, and the factory binds it to the native bridge.
 */
import { getAnalyticsDebugConfig } from "../debug-config";
import { analyticsDestinationRoutes, type DestinationRoutes } from "../destination-routes";
import type { IdentifyEvent, Properties, ScreenEvent, TrackEvent } from "../event";
import {
  logFirebaseEvent,
  resetFirebaseAnalyticsData,
  setFirebaseUserId,
  setFirebaseUserProperty,
} from "../native-bridge";
import { DestinationPlugin } from "../plugin";
import { firstEntries, takeParameters } from "./parameters";

type Value = string | number;

interface FirebaseAnalyticsConfig {
  enabled: boolean;
  trackScreens: () => boolean;
  destinations: DestinationRoutes;
  setUserId: (id: string | null) => Promise<void>;
  setUserProperty: (name: string, value: string) => Promise<void>;
  logEvent: (name: string, parameters: Record<string, Value>) => Promise<void>;
  resetAnalyticsData: () => Promise<void>;
}

const RESERVED_EVENTS = new Set([
  "app_clear_data",
  "app_exception",
  "app_remove",
  "app_store_refund",
  "app_store_subscription_cancel",
  "app_store_subscription_convert",
  "app_store_subscription_renew",
  "error",
  "first_open",
  "first_visit",
  "in_app_purchase",
  "notification_dismiss",
  "notification_foreground",
  "notification_open",
  "notification_receive",
  "os_update",
  "screen_view",
  "session_start",
  "user_engagement",
]);
const RESERVED_USER_PROPERTIES = new Set([
  "Age",
  "Gender",
  "Interest",
  "first_open_time",
  "last_deep_link_referrer",
]);
const RESERVED_PREFIX = /^(firebase_|google_|ga_)/;

/**
 * Other characters become underscores, and a name that doesn't start with a letter gets a prefix:
 * "2nd-call" becomes "event_2nd_call". The cut comes last, so the prefix counts towards the 40
 * characters.
 */
function cleanName(name: string): string {
  const cleaned = name.replace(/[^A-Za-z0-9_]/g, "_");
  return (/^[A-Za-z]/.test(cleaned) ? cleaned : `event_${cleaned}`).slice(0, 40);
}

function cleanEventName(name: string): string | undefined {
  // Lower case comes before the lookup because the reserved names are in lower case:
  // "Session.Start" becomes "session_start" and is refused.
  const cleaned = cleanName(name.toLowerCase());
  return RESERVED_EVENTS.has(cleaned) ? undefined : cleaned;
}

function cleanParameterName(name: string): string | undefined {
  const cleaned = cleanName(name);
  // Tested after cleaning, since cleaning can produce a reserved prefix: "ga.id" turns into
  // "ga_id" and is left out.
  return RESERVED_PREFIX.test(cleaned) ? undefined : cleaned;
}

/**
 * Strings are cut to 100 characters and booleans become 1 or 0, as `Value` has no boolean; null,
 * objects and arrays give undefined.
 */
function cleanParameterValue(value: unknown): Value | undefined {
  if (typeof value === "string") return value.slice(0, 100);
  if (typeof value === "boolean") return value ? 1 : 0;
  return typeof value === "number" ? value : undefined;
}

const cleanParameters = (properties: Properties) =>
  takeParameters<Value>(properties, (key, value) => {
    const name = cleanParameterName(key);
    const cleaned = cleanParameterValue(value);
    // Compared with undefined because 0 and "" are values to keep. Keys that clean to the same
    // name, such as "a-b" and "a_b", share one entry, and the later value wins.
    return name && cleaned !== undefined ? [name, cleaned] : undefined;
  });

/**
 * The reserved names are compared as written, before cleaning and with their case, so "Age" is
 * refused and "age" is not.
 */
const cleanUserPropertyName = (name: string) =>
  RESERVED_USER_PROPERTIES.has(name) ? undefined : cleanParameterName(name);

/**
 * Unlike in event parameters, a boolean stays a word here: true is sent as "true".
 */
const cleanUserPropertyValue = (value: unknown) =>
  ["string", "number", "boolean"].includes(typeof value) ? String(value).slice(0, 36) : undefined;

export class FirebaseAnalyticsPlugin extends DestinationPlugin {
  constructor(private readonly config: FirebaseAnalyticsConfig) {
    super("firebase-analytics");
  }

  protected override async deliverTrack(event: TrackEvent): Promise<void> {
    const route = this.config.destinations[event.event]?.firebase;
    // An event without a Firebase route and one whose name is reserved both end up without a name,
    // and nothing is logged.
    const name = route && cleanEventName(route.eventName);
    if (this.config.enabled && name) await this.config.logEvent(name, cleanParameters(event.properties));
  }

  protected override async deliverIdentify(event: IdentifyEvent): Promise<void> {
    if (!this.config.enabled) return;
    // An empty user id is sent as null, which clears the id in Firebase. The id is set before any
    // of the traits.
    await this.config.setUserId(event.user_id || null);
    // The traits are set side by side; if one call rejects, the whole delivery rejects.
    await Promise.all(
      Object.entries(firstEntries(event.traits)).map(async ([trait, value]) => {
        const name = cleanUserPropertyName(trait);
        const cleaned = cleanUserPropertyValue(value);
        if (name && cleaned !== undefined) await this.config.setUserProperty(name, cleaned);
      }),
    );
  }

  protected override async deliverScreen(event: ScreenEvent): Promise<void> {
    if (!this.config.enabled || !this.config.trackScreens()) return;
    const screen = event.name.slice(0, 100);
    // "screen_view" is in `RESERVED_EVENTS`, so it is logged directly and must not go through
    // `cleanEventName`. The event's own properties are spread last and would replace a screen
    // field of the same name.
    await this.config.logEvent("screen_view", {
      screen_name: screen,
      screen_class: screen,
      ...cleanParameters(event.properties),
    });
  }

  /**
   * Doesn't look at `enabled`: the native data is reset either way, once the base class has
   * finished its own reset.
   */
  override async reset(): Promise<void> {
    await super.reset();
    await this.config.resetAnalyticsData();
  }
}

export const createFirebaseAnalyticsPlugin = () =>
  new FirebaseAnalyticsPlugin({
    enabled: true,
    trackScreens: () => getAnalyticsDebugConfig().firebaseScreenEventsEnabled,
    destinations: analyticsDestinationRoutes,
    setUserId: setFirebaseUserId,
    setUserProperty: setFirebaseUserProperty,
    logEvent: logFirebaseEvent,
    resetAnalyticsData: resetFirebaseAnalyticsData,
  });
