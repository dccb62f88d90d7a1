import type { PushMessage } from "./contract";

/** A push from the service to a phone that isn't connected to it. Android shows it even if the app isn't running. */
export interface CallPush {
  /** The notification's identifier. The app's own notification about the same has the same one and replaces it. */
  tag: string;
  title: string;
  message: string;
  channelId: string;
  /** The category whose buttons the notification gets. */
  categoryId?: string;
  /** JSON, since a push carries texts alone: the notification's `data` in the app. */
  body: string;
}

export const INCOMING_CALLS_CHANNEL = "incoming-calls";
export const INCOMING_CALL_BUTTONS = "incoming_call";
/** The type in the notification's `data`. */
export const INCOMING_CALL_TYPE = "incoming-call";
export const incomingCallTag = (callId: string): string => `incoming-call-${callId}`;
/** How long a caller waits for an answer. The push about the call expires after the same time. */
export const RINGING_MS = 30_000;

/** The `data` of an incoming call's notification. */
export interface IncomingCallData {
  notification_type: typeof INCOMING_CALL_TYPE;
  callId: string;
  number: string;
}

export const incomingCallPush = (callId: string, number: string, caller: string): CallPush => ({
  tag: incomingCallTag(callId),
  title: caller,
  message: "Incoming call",
  channelId: INCOMING_CALLS_CHANNEL,
  categoryId: INCOMING_CALL_BUTTONS,
  body: JSON.stringify({
    notification_type: INCOMING_CALL_TYPE,
    callId,
    number,
  } satisfies IncomingCallData),
});

const CHANNELS: Record<string, string> = { missed_call: "missed-calls", voicemail: "voicemail" };

/** The push for news that a connected phone would get without one, such as a missed call. */
export const noticePush = ({ title = "", body = "", data = {} }: PushMessage): CallPush => ({
  // A phone that hears of it by a push and then by the line shows it once.
  tag: `${data.type}-${data.callSid}`,
  title,
  message: body,
  channelId: CHANNELS[String(data.type)] ?? "general",
  body: JSON.stringify(data),
});
