import { APP_ENV } from "#/src/app-shell/environment";
import { randomUUID } from "#/src/platform/random-uuid";
import { createAnalyticsClient } from "./client";
import { analyticsLogger } from "./logger";
import { KeyValueTraitStorage } from "./storage";

export const analytics = createAnalyticsClient({
  storage: new KeyValueTraitStorage(),
  globalProperties: { platform: "android", environment: APP_ENV },
  generateEventId: randomUUID,
  generateAnonymousId: randomUUID,
  source: "relay-app",
  onPluginError: (plugin, error) => analyticsLogger.warn(`plugin failed: ${plugin.name}`, { error }),
});
