export type Properties = Record<string, unknown>;

/** What every event carries; the keys are those of the stored queue and of the upload. */
interface EventBase {
  anonymous_id: string;
  user_id?: string;
  timestamp: string;
  message_id: string;
  context: Properties;
  source?: string;
  device_id?: string;
  appsflyer_id?: string;
  ga4_app_instance_id?: string;
  ga4_session_id?: string;
  advertising_id?: string;
  idfa?: string;
  att_status?: string;
}

export interface TrackEvent extends EventBase {
  type: "track";
  event: string;
  properties: Properties;
}

export interface IdentifyEvent extends EventBase {
  type: "identify";
  user_id: string;
  traits: Record<string, string>;
}

export interface ScreenEvent extends EventBase {
  type: "screen";
  name: string;
  properties: Properties;
}

export type AnalyticsEvent = TrackEvent | IdentifyEvent | ScreenEvent;
