import type { AudioDeviceType, CallEndReason, CallError } from "./contract";
import type { LineMethod } from "./line-protocol";

/** The far end and the line, in the hands of a tester. The newest call is meant where none is named. */
interface LineControls {
  say(text: string, options?: { language?: string; from?: string }): Promise<void>;
  hangUp(reason?: CallEndReason): Promise<void>;
  /** Somebody calls the user. */
  callIn(number: string, displayName?: string): Promise<void>;
  answer(): Promise<void>;
  decline(): Promise<void>;
  join(number: string): Promise<void>;
  leave(number: string): Promise<void>;
  detectLanguage(tag: string): Promise<void>;
  clearDetectedLanguage(tag: string): Promise<void>;
  /** The connection breaks for that long; above 15 seconds it is given up. */
  drop(ms?: number): void;
  failNextStart(error: CallError): Promise<void>;
  endNextUnanswered(reason: CallEndReason): Promise<void>;
  rejectNext(method: LineMethod): Promise<void>;
  /** 10 makes everything on the line ten times as fast. */
  speed(factor: number): Promise<void>;
  /** The far end only says what it is told to. */
  quiet(on?: boolean): Promise<void>;
  flood(count: number): Promise<void>;
  /** Plugs in a headset, a speaker, a car. */
  connectAudio(type: AudioDeviceType, name: string): void;
  disconnectAudio(name: string): void;
}

declare module "#/src/platform/phone" {
  interface PhoneControls {
    line: LineControls;
  }
}
