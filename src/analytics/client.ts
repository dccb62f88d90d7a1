import type { AnalyticsEvent, Properties } from "./event";
import { type AnalyticsPlugin, AnalyticsTimeline, type PluginErrorHandler } from "./plugin";
import { type AnalyticsStorage, filterChangedTraits } from "./traits";

export const ANALYTICS_LAST_USER_ID_KEY = "__analytics_user_id";
const ANALYTICS_ANONYMOUS_ID_KEY = "__analytics_anonymous_id";

type TrackListener = (event: string, properties?: Properties) => void;

export interface AnalyticsClient {
  track(event: string, properties?: Properties): Promise<void>;
  identify(userId: string, traits: Properties): Promise<void>;
  screen(name: string, properties?: Properties): Promise<void>;
  flush(): Promise<void>;
  reset(): Promise<void>;
  shutdown(): Promise<void>;
  add(plugin: AnalyticsPlugin): void;
  remove(plugin: AnalyticsPlugin): Promise<void>;
  /** Answers with the function that takes the listener away again. */
  onTrack(listener: TrackListener): () => void;
}

interface AnalyticsClientConfig {
  storage: AnalyticsStorage;
  globalProperties?: Properties;
  generateEventId: () => string;
  generateAnonymousId?: () => string;
  source?: string;
  plugins?: AnalyticsPlugin[];
  onPluginError?: PluginErrorHandler;
}

export function createAnalyticsClient(config: AnalyticsClientConfig): AnalyticsClient {
  const { storage, generateEventId, generateAnonymousId = generateEventId, source } = config;
  const timeline = new AnalyticsTimeline(config.onPluginError);
  const listeners = new Set<TrackListener>();
  let userId = storage.get(ANALYTICS_LAST_USER_ID_KEY);
  let anonymousId = storage.get(ANALYTICS_ANONYMOUS_ID_KEY) ?? renewAnonymousId();

  function renewAnonymousId(): string {
    const id = generateAnonymousId();
    storage.set(ANALYTICS_ANONYMOUS_ID_KEY, id);
    return id;
  }

  const base = (messageId: string) => ({
    anonymous_id: anonymousId,
    ...(userId !== null && { user_id: userId }),
    timestamp: new Date().toISOString(),
    message_id: messageId,
    context: { ...config.globalProperties },
    ...(source && { source }),
  });

  const client: AnalyticsClient = {
    async track(event, properties) {
      const id = generateEventId();
      await timeline.process({
        ...base(id),
        type: "track",
        event,
        properties: { ...properties, client_event_id: id },
      });
      for (const listener of listeners) listener(event, properties);
    },

    async identify(id, traits) {
      const userChanged = id !== storage.get(ANALYTICS_LAST_USER_ID_KEY);
      if (userChanged) {
        storage.clear();
        storage.set(ANALYTICS_ANONYMOUS_ID_KEY, anonymousId);
        storage.set(ANALYTICS_LAST_USER_ID_KEY, id);
      }
      userId = id;
      const changed = filterChangedTraits(traits, storage);
      if (!userChanged && Object.keys(changed).length === 0) return;
      const event: AnalyticsEvent = {
        ...base(generateEventId()),
        type: "identify",
        user_id: id,
        traits: changed,
      };
      await timeline.process(event);
    },

    async screen(name, properties) {
      const id = generateEventId();
      await timeline.process({
        ...base(id),
        type: "screen",
        name,
        properties: { ...properties, client_event_id: id },
      });
    },

    flush: timeline.flush,
    shutdown: timeline.shutdown,

    async reset() {
      storage.clear();
      userId = null;
      anonymousId = renewAnonymousId();
      await timeline.reset();
    },

    add: (plugin) => timeline.add(plugin, client),
    remove: (plugin) => timeline.remove(plugin),

    onTrack(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };

  for (const plugin of config.plugins ?? []) client.add(plugin);
  return client;
}
