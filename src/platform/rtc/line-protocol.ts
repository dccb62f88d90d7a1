import type { PushMessage } from "../notifications/contract";
import type {
  CallDirection,
  CallEndReason,
  CallError,
  CallState,
  MessageStatusUpdate,
  NativeParticipant,
  TranscriptSegment,
} from "./contract";

/** Subprotocol of the line's socket, followed by the call-service token. */
export const LINE_PROTOCOL_PREFIX = "Bearer_";
/** The socket's close code for a token that isn't accepted. */
export const LINE_UNAUTHORIZED = 4401;
/** Within that time of each message the service gives a sign of life. */
export const LINE_BEAT_MS = 2500;

/** On an open line the phone knows within this time whether a call that it has started rings. */
export const LINE_START_MS = 10_000;
/** Phone and service end their calls when they have heard nothing from each other for so long. */
export const LINE_PATIENCE_MS = 15_000;
/** The longest text that the line takes at once. */
export const LINE_TEXT_LENGTH = 10_000;

/** The phone's requests. It makes the ids of its calls and messages itself, so it can use them before any answer. */
export interface LineMethods {
  start: (params: { callId: string; to: string }) => void;
  /** What was sent before is still read out to the other side. */
  end: (params: { callId: string }) => void;
  answer: (params: { callId: string }) => void;
  reject: (params: { callId: string }) => void;
  hold: (params: { callId: string }) => void;
  resume: (params: { callId: string }) => void;
  mute: (params: { callId: string; muted: boolean }) => void;
  captions: (params: { callId: string; on: boolean }) => void;
  chat: (params: { callId: string; messageId: string; text: string }) => void;
  tone: (params: { callId: string; messageId: string; digit: string }) => void;
  /** All that is typed and not sent yet. */
  typing: (params: { callId: string; text: string }) => void;
  language: (params: { callId: string; tag: string }) => void;
  invite: (params: { callId: string; to: string }) => void;
  /** A code for the user's mobile carrier; the answer is the network's. */
  code: (params: { code: string }) => string;
  /** Any answer will do: the phone wants to know whether the line still lives. */
  check: (params: null) => void;
  /** Development only: what the far end or the line does next. */
  steer: (params: LineAction) => void;
}
export type LineMethod = keyof LineMethods;

export interface LineEvents {
  state: {
    callId: string;
    state: CallState;
    endReason: CallEndReason;
    direction: CallDirection;
    number: string;
    displayName: string;
    /** The user's own name in this call, as the sender of messages. */
    identity: string;
  };
  setupFailed: { error: CallError };
  answered: { callId: string };
  rejected: { callId: string };
  hold: { callId: string; onHold: boolean };
  duration: { callId: string; seconds: number };
  participants: { callId: string; participants: NativeParticipant[] };
  caption: { callId: string; segment: Omit<TranscriptSegment, "startTime"> };
  message: MessageStatusUpdate;
  captions: { callId: string; on: boolean };
  language: { callId: string; tag: string; detected: boolean };
  /** The service has no push service of its own: its messages to the phone come over the line. */
  push: PushMessage;
  /** The connection breaks and comes back after that time. */
  drop: { ms: number };
}

/** The phone's first message on each socket: which line it is, the one given up before, and the last message heard. */
export type LineHello = { line: string; former?: string; heard: number };
/** The answer: the service's own name for the line, another one if it had forgotten it. What the phone has missed follows. */
export type LineGreeting = { ready: string };
/** The service's sign of life, and in how many milliseconds the next one comes at the latest. */
export type LinePing = { ping: number };
/** The phone's answer to it, which also confirms what it has heard. */
export type LineReceipt = { heard: number };

/** Counted by the phone, and repeated on each new socket until it is answered: the service heeds each once. */
export type LineRequest = { id: number; method: LineMethod; params: unknown };
export type LineAnswer = { id: number; result?: unknown; error?: string };
export type LineEvent = {
  [Name in keyof LineEvents]: { event: Name; data: LineEvents[Name] };
}[keyof LineEvents];
/** Counted by the service, and repeated on each new socket until it is confirmed: the phone heeds each once. */
export type LineMessage = { n: number } & (LineAnswer | LineEvent);

/** What a tester makes the far end or the line do, in the newest call. */
export type LineAction =
  | { do: "say"; text: string; language?: string; from?: string }
  | { do: "hang-up"; reason?: CallEndReason }
  /** Somebody calls the user. */
  | { do: "call-in"; number: string; displayName?: string }
  | { do: "join"; number: string }
  | { do: "leave"; number: string }
  /** The line detects a language in the call or, where `detected` is false, no longer does. */
  | { do: "language"; tag: string; detected?: boolean }
  | { do: "drop"; ms: number }
  | { do: "fail-start"; error: CallError }
  /** The next call ends before anybody answers. */
  | { do: "end-unanswered"; reason: CallEndReason }
  | { do: "reject"; method: LineMethod }
  /** 10 makes everything on the line ten times as fast. */
  | { do: "speed"; factor: number }
  /** The far end only says what it is told to. */
  | { do: "quiet"; on: boolean }
  /** Many captions at once, each revised a few times. */
  | { do: "flood"; count: number };
