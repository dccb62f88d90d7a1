import { getLaunchArgs } from "#/src/platform/app-bridge";
import { API_URL, SERVICE_URL } from "#/src/platform/service-address";

const APP_ENVS = ["development", "staging", "preview", "production"] as const;
export type AppEnv = (typeof APP_ENVS)[number];

export const APP_ENV = (process.env.EXPO_PUBLIC_APP_ENV ?? "development") as AppEnv;

export const envConfig = {
  env: APP_ENV,
  auth: { baseURL: process.env.EXPO_PUBLIC_AUTH_URL || SERVICE_URL },
  api: { baseURL: API_URL },
  analytics: {
    baseURL: process.env.EXPO_PUBLIC_ANALYTICS_URL || SERVICE_URL,
    apiKey: process.env.EXPO_PUBLIC_ANALYTICS_KEY || "",
  },
  places: {
    baseURL: process.env.EXPO_PUBLIC_PLACES_URL || SERVICE_URL,
    /** The service of this project takes any key; elsewhere, no key means no address search. */
    key: process.env.EXPO_PUBLIC_PLACES_KEY || (process.env.EXPO_PUBLIC_PLACES_URL ? "" : "any"),
  },
  heartbeat: { wsURL: process.env.EXPO_PUBLIC_HEARTBEAT_URL || `${SERVICE_URL.replace(/^http/, "ws")}/ws` },
} as const;

export const getDemoCallNumber = () => process.env.EXPO_PUBLIC_DEMO_NUMBER || "+12125550100";

/** Only the boolean counts, not a text "true". */
export const IS_E2E = getLaunchArgs().isE2E === true;
