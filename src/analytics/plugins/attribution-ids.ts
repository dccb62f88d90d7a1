/*
 * Adds device, AppsFlyer and Firebase ids to events, so that they can be matched across those
 * services. `configure` starts fetching the two cached ids early, and `enrich` waits for them
 * together with the session id. The session id is asked for anew each time, while `CachedId` keeps
 * the other two once they are known. A failed or empty id is left out of the event and doesn't
 * hold it back.
 */
import { getUniqueId } from "#/src/platform/device-info/facts";
import type { AnalyticsEvent } from "../event";
import { getAppsFlyerUid, getFirebaseAppInstanceId, getFirebaseSessionId } from "../native-bridge";
import { EnrichmentPlugin } from "./enrichment";

interface AttributionIdsConfig {
  deviceId: string;
  getAppsFlyerUid: () => Promise<string>;
  getFirebaseAppInstanceId: () => Promise<string>;
  getFirebaseSessionId: () => Promise<string | null>;
}

/** Keeps an id once there is one; callers that come while it is fetched share the answer. */
class CachedId {
  private fetching: Promise<string | undefined> | undefined;

  constructor(private readonly fetch: () => Promise<string>) {}

  get(): Promise<string | undefined> {
    if (this.fetching) return this.fetching;
    const fetching = this.fetch()
      .catch(() => undefined)
      .then((id) => {
        // An empty answer is not kept, so the next `get` asks again. The comparison protects a
        // newer request: after `forget` and another `get`, a late empty answer from the old one
        // must not clear it.
        if (!id && this.fetching === fetching) this.fetching = undefined;
        return id || undefined;
      });
    this.fetching = fetching;
    return fetching;
  }

  forget(): void {
    // Callers already waiting still receive the old answer; only later calls to `get` fetch again.
    this.fetching = undefined;
  }
}

export class AttributionIdsPlugin extends EnrichmentPlugin {
  private readonly appsFlyerId: CachedId;
  private readonly appInstanceId: CachedId;

  constructor(private readonly config: AttributionIdsConfig) {
    super("attribution");
    this.appsFlyerId = new CachedId(config.getAppsFlyerUid);
    this.appInstanceId = new CachedId(config.getFirebaseAppInstanceId);
  }

  configure(): void {
    void this.appsFlyerId.get();
    void this.appInstanceId.get();
  }

  /** A new user gets a new app instance; the device and its install stay the same. */
  reset(): void {
    this.appInstanceId.forget();
  }

  protected async enrich<Event extends AnalyticsEvent>(event: Event): Promise<Event> {
    const [appsFlyerId, appInstanceId, sessionId] = await Promise.all([
      this.appsFlyerId.get(),
      this.appInstanceId.get(),
      this.getSessionId(),
    ]);
    return {
      ...event,
      device_id: this.config.deviceId,
      ...(appsFlyerId && { appsflyer_id: appsFlyerId }),
      ...(appInstanceId && { ga4_app_instance_id: appInstanceId }),
      ...(sessionId && { ga4_session_id: sessionId }),
    };
  }

  private async getSessionId(): Promise<string | undefined> {
    const id = (await this.config.getFirebaseSessionId().catch(() => null))?.trim() ?? "";
    // Accepts digits with a value above zero: " 1700 " gives "1700", while "0", "-5", an empty
    // answer and a failed call give no session id.
    return /^\d+$/.test(id) && Number(id) > 0 ? id : undefined;
  }
}

export const createAttributionPlugin = () =>
  new AttributionIdsPlugin({
    deviceId: getUniqueId(),
    getAppsFlyerUid,
    getFirebaseAppInstanceId,
    getFirebaseSessionId,
  });
