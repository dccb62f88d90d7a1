/*
 * Builds the app's full list of analytics plugins. Those that add context and attribution ids
 * stand at the front, ahead of the ad networks, the local queue and the console, so the order of
 * the entries matters. Each call creates new instances, none of them configured here.
 */
import type { AnalyticsPlugin } from "../plugin";
import { createAdvertisingIdPlugin } from "./advertising-id";
import { createAppLifecyclePlugin } from "./app-lifecycle";
import { createAppsFlyerPlugin } from "./appsflyer";
import { createAttributionPlugin } from "./attribution-ids";
import { createAnalyticsConsolePlugin } from "./console";
import { createContextEnrichmentPlugin } from "./context-enrichment";
import { createDeepLinkPlugin } from "./deep-link";
import { createFacebookAppEventsPlugin } from "./facebook-app-events";
import { createFirebaseAnalyticsPlugin } from "./firebase-analytics";
import { createLocalQueuePlugin } from "./local-queue";

/**
 * The advertising id stands ahead of the destinations, so that it can be on the event before they
 * send it.
 */
const createDeviceAnalyticsPlugins = (): AnalyticsPlugin[] => [
  createAdvertisingIdPlugin(),
  createFacebookAppEventsPlugin(),
  createFirebaseAnalyticsPlugin(),
  createAppsFlyerPlugin(),
];

/** In the order in which an event meets them. */
export const createAnalyticsPlugins = (): AnalyticsPlugin[] => [
  createContextEnrichmentPlugin(),
  createAttributionPlugin(),
  ...createDeviceAnalyticsPlugins(),
  createLocalQueuePlugin(),
  createAnalyticsConsolePlugin(),
  createAppLifecyclePlugin(),
  createDeepLinkPlugin(),
];
