import { useDebugStore } from "#/src/foundation/debug";

export const ANALYTICS_DEBUG_PANEL_ID = "analytics";

export interface AnalyticsDebugConfig {
  enabled: boolean;
  level: "compact" | "verbose";
  flushEveryEvent: boolean;
  facebookNativeDebugLoggingEnabled: boolean;
  facebookScreenEventsEnabled: boolean;
  firebaseScreenEventsEnabled: boolean;
  appsflyerNativeDebugLoggingEnabled: boolean;
}

type Control = { key: keyof AnalyticsDebugConfig; label: string } & (
  | { type: "toggle"; defaultValue: boolean }
  | { type: "picker"; options: string[]; defaultValue: string }
);

const toggle = (key: keyof AnalyticsDebugConfig, label: string): Control => ({
  key,
  label,
  type: "toggle",
  defaultValue: false,
});

export const ANALYTICS_DEBUG_CONTROLS: Control[] = [
  toggle("enabled", "Analytics Debug Logs"),
  {
    key: "level",
    label: "Analytics Log Level",
    type: "picker",
    options: ["compact", "verbose"],
    defaultValue: "compact",
  },
  toggle("flushEveryEvent", "Flush Every Analytics Event"),
  toggle("facebookNativeDebugLoggingEnabled", "Facebook Native Debug Logs"),
  toggle("facebookScreenEventsEnabled", "Facebook Screen Events"),
  toggle("firebaseScreenEventsEnabled", "Firebase Screen Events"),
  toggle("appsflyerNativeDebugLoggingEnabled", "AppsFlyer Native Debug Logs"),
];

/** Read afresh at every use, so a switch in the debug panel counts from the next event on. */
export function getAnalyticsDebugConfig(): AnalyticsDebugConfig {
  const overrides = useDebugStore.getState().overrides[ANALYTICS_DEBUG_PANEL_ID] ?? {};
  return {
    enabled: overrides.enabled === true,
    level: overrides.level === "verbose" ? "verbose" : "compact",
    flushEveryEvent: overrides.flushEveryEvent === true,
    facebookNativeDebugLoggingEnabled: overrides.facebookNativeDebugLoggingEnabled === true,
    facebookScreenEventsEnabled: overrides.facebookScreenEventsEnabled === true,
    firebaseScreenEventsEnabled: overrides.firebaseScreenEventsEnabled === true,
    appsflyerNativeDebugLoggingEnabled: overrides.appsflyerNativeDebugLoggingEnabled === true,
  };
}
