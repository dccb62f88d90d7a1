/*
 * Adds the advertising id and the tracking status to events. `configure` starts the lookup early,
 * and `enrich` waits for that same lookup through `load`, which keeps the promise in `loading`.
 */
import { type AdvertisingTrackingInfo, MavuPermissions } from "#/src/platform/permissions";
import type { AnalyticsEvent } from "../event";
import { EnrichmentPlugin } from "./enrichment";

interface AdvertisingIdConfig {
  getAdvertisingTrackingInfo: () => Promise<AdvertisingTrackingInfo>;
  shouldLoad: () => boolean;
}

export class AdvertisingIdPlugin extends EnrichmentPlugin {
  private loading: Promise<AdvertisingTrackingInfo> | undefined;

  constructor(private readonly config: AdvertisingIdConfig) {
    super("advertising-id");
  }

  configure(): void {
    // Nobody waits for this early lookup, so its failure is swallowed to avoid an unhandled
    // rejection; `enrich` will ask again.
    if (this.config.shouldLoad()) this.load().catch(() => {});
  }

  protected async enrich<Event extends AnalyticsEvent>(event: Event): Promise<Event> {
    if (!this.config.shouldLoad()) return event;
    const { platform, advertisingId, trackingStatus } = await this.load();
    // Spreading a false or empty value adds nothing, so a missing id leaves no key behind. On iOS
    // an id with a status other than "authorized" is left out too, while `att_status` is still
    // set.
    return {
      ...event,
      ...(platform === "android" && advertisingId && { advertising_id: advertisingId }),
      ...(platform === "ios" && advertisingId && trackingStatus === "authorized" && { idfa: advertisingId }),
      att_status: trackingStatus,
    };
  }

  /** Answered once for the life of the app; after a failure the next event asks again. */
  private load(): Promise<AdvertisingTrackingInfo> {
    // The promise itself is kept, so events arriving during the lookup share one request. The
    // error is thrown on after clearing it, so those already waiting learn of the failure.
    this.loading ??= this.config.getAdvertisingTrackingInfo().catch((error) => {
      this.loading = undefined;
      throw error;
    });
    return this.loading;
  }
}

export const createAdvertisingIdPlugin = () =>
  new AdvertisingIdPlugin({
    getAdvertisingTrackingInfo: () => MavuPermissions.getAdvertisingTrackingInfo(),
    shouldLoad: () => true,
  });
