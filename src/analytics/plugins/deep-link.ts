/*
 * Reports deep links that launch the app or arrive while it runs, without the values they carry.
 * `configure` starts the launch link lookup and the subscription side by side; both end in
 * `trackOpened`, which uses `normalize` to reduce a link to a path and its query. `launchUrl` is
 * shared between the two ways in, so the subscription can recognise the launch link.
 */
import { parseDeepLink, resolveRoute } from "#/src/foundation/links/routes";
import { linking } from "#/src/platform/linking";
import type { AnalyticsClient } from "../client";
import type { AnalyticsPlugin } from "../plugin";

interface DeepLinkConfig {
  getInitialURL: () => Promise<string | null | undefined>;
  subscribe: (listener: (url: string) => void) => () => void;
  normalize: (url: string) => { path: string; query: Record<string, string> } | null;
}

export class DeepLinkPlugin implements AnalyticsPlugin {
  readonly name = "deep-link";
  readonly type = "utility";
  private client: AnalyticsClient | undefined;
  private launchUrl: string | undefined;
  private unsubscribe: (() => void) | undefined;

  constructor(private readonly config: DeepLinkConfig) {}

  configure(client: AnalyticsClient): void {
    this.client = client;
    // Not awaited, so a slow or failed lookup doesn't keep the subscription below from starting.
    this.trackLaunchUrl().catch(() => {});
    this.unsubscribe = this.config.subscribe((url) => {
      // The system may report the link that launched the app a second time.
      if (url !== this.launchUrl) this.trackOpened(url, "url-event");
    });
  }

  shutdown(): void {
    this.unsubscribe?.();
  }

  private async trackLaunchUrl(): Promise<void> {
    const url = await this.config.getInitialURL();
    if (!url) return;
    // Remembered before tracking, so a repeat of the same link through the subscription is passed
    // over.
    this.launchUrl = url;
    this.trackOpened(url, "cold-start");
  }

  private trackOpened(url: string, source: "cold-start" | "url-event"): void {
    const link = this.config.normalize(url);
    if (!link) return;
    // Only the names of query parameters are sent, since the values may be private. Sorting makes
    // `?b=1&a=2` and `?a=2&b=1` report the same `["a", "b"]`.
    const queryKeys = Object.keys(link.query).sort();
    void this.client?.track("deep_link_opened", {
      source,
      path: link.path,
      has_query: queryKeys.length > 0,
      ...(queryKeys.length > 0 && { query_keys: queryKeys }),
    });
  }
}

/** A path may name a call or a phone number, so the event tells its route; of an unknown path, the first part. */
function normalize(url: string): ReturnType<DeepLinkConfig["normalize"]> {
  const link = parseDeepLink(url);
  if (!link) return null;
  // A known link gives its route's pattern, not the actual path. An unknown "/team/42/notes" is
  // cut to "/team".
  const path = resolveRoute(link)?.route.pattern ?? link.path.replace(/^(\/[^/]*).*/, "$1");
  return { path, query: link.query };
}

export const createDeepLinkPlugin = () =>
  new DeepLinkPlugin({
    getInitialURL: () => linking.getInitialURL(),
    subscribe: (listener) => {
      const subscription = linking.onURL(listener);
      return () => subscription.remove();
    },
    normalize,
  });
