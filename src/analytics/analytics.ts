import { APP_ENV } from "#/src/foundation/environment";
import { randomUUID } from "#/src/platform/random-uuid";
import { createAnalyticsClient } from "./client";
import { analyticsLogger } from "./logger";
import { createAnalyticsPlugins } from "./plugins";
import { KeyValueTraitStorage } from "./storage";

export const analytics = createAnalyticsClient({
  storage: new KeyValueTraitStorage(),
  globalProperties: { platform: "android", environment: APP_ENV },
  generateEventId: randomUUID,
  generateAnonymousId: randomUUID,
  source: "relay-app",
  plugins: createAnalyticsPlugins(),
  onPluginError: (plugin, error) => analyticsLogger.warn(`plugin failed: ${plugin.name}`, { error }),
});
