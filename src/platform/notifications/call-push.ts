import type { PushMessage } from "./contract";

/** What the service pushes to a phone that its line doesn't reach. Android shows it by itself, though the app may be killed. */
export interface CallPush {
  /** The notification's identifier: one that the app shows for the same matter takes its place. */
  tag: string;
  title: string;
  message: string;
  channelId: string;
  /** Gives it that category's buttons. */
  categoryId?: string;
  /** JSON, since a push carries texts alone: the notification's `data` in the app. */
  body: string;
}

export const INCOMING_CALLS_CHANNEL = "incoming-calls";
export const INCOMING_CALL_BUTTONS = "incoming_call";
/** The type in the notification's `data`. */
export const INCOMING_CALL_TYPE = "incoming-call";
export const incomingCallTag = (callId: string): string => `incoming-call-${callId}`;
/** As long as a caller waits, and so as long as the push lives. */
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

/** The same news that the line brings to a phone within its reach. */
export const noticePush = ({ title = "", body = "", data = {} }: PushMessage): CallPush => ({
  // A missed call no longer rings.
  tag: data.type === "missed_call" ? incomingCallTag(String(data.callSid)) : `${data.type}-${data.callSid}`,
  title,
  message: body,
  channelId: CHANNELS[String(data.type)] ?? "general",
  body: JSON.stringify(data),
});
