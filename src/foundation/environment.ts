import { Platform } from "react-native";
import { getLaunchArgs } from "#/src/platform/app-bridge";

export const APP_ENVS = ["development", "staging", "preview", "production"] as const;
export type AppEnv = (typeof APP_ENVS)[number];

export const APP_ENV = (process.env.EXPO_PUBLIC_APP_ENV ?? "development") as AppEnv;

/** Without a setting, the page's own host in a browser, and the development machine from an Android emulator. */
const service =
  process.env.EXPO_PUBLIC_SERVICE_URL ||
  (Platform.OS === "web" && globalThis.location ? globalThis.location.origin : "http://10.0.2.2:8787");

export const envConfig = {
  env: APP_ENV,
  auth: { baseURL: process.env.EXPO_PUBLIC_AUTH_URL || service },
  api: { baseURL: process.env.EXPO_PUBLIC_API_URL || service },
  analytics: {
    baseURL: process.env.EXPO_PUBLIC_ANALYTICS_URL || service,
    apiKey: process.env.EXPO_PUBLIC_ANALYTICS_KEY || "",
  },
  places: {
    baseURL: process.env.EXPO_PUBLIC_PLACES_URL || service,
    /** The local service takes any key; elsewhere, no key means no address search. */
    key: process.env.EXPO_PUBLIC_PLACES_KEY ?? (APP_ENV === "development" ? "development" : ""),
  },
  heartbeat: { wsURL: process.env.EXPO_PUBLIC_HEARTBEAT_URL || `${service.replace(/^http/, "ws")}/ws` },
} as const;

export const getDemoCallNumber = () => process.env.EXPO_PUBLIC_DEMO_NUMBER || "+12125550100";

/** Only the boolean counts, not a text "true". */
export const IS_E2E = getLaunchArgs().isE2E === true;
