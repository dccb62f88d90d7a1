import { vi } from "vitest";
import {
  CallDirection,
  CallEndReason,
  CallError,
  CallState,
  type MavuRtc,
  type NativeCall,
} from "#/src/platform/rtc/contract";
import type { CallListeners } from "./call-callbacks";

const calls = new Map<string, NativeCall>();
const listeners: Partial<CallListeners> = {};

/** The names of the events, one entry for each registered callback. */
export const registrations: string[] = [];

const operations = {
  endCall: vi.fn<MavuRtc["endCall"]>(),
  resumeCall: vi.fn<MavuRtc["resumeCall"]>(),
  getTranscriptHistory: vi.fn<MavuRtc["getTranscriptHistory"]>(),
  clearCall: vi.fn<MavuRtc["clearCall"]>(),
  setCallsEnabled: vi.fn<MavuRtc["setCallsEnabled"]>(),
  getCall: (callId: string) => calls.get(callId) ?? null,
  getCalls: () => [...calls.values()],
  getAudioDevices: () => ({ devices: [] }),
  // The line holds a call by itself when another one is answered.
  isCallOnHold: () => true,
};

/** Stands in for the calling module: it takes registrations, and knows the calls that a test reports. */
export const rtc = new Proxy(operations, {
  get(target, name) {
    if (typeof name !== "string" || !name.startsWith("on")) return Reflect.get(target, name);
    return (listener: () => void) => {
      registrations.push(name);
      Object.assign(listeners, { [name]: listener });
    };
  },
});

export function resetLine(): void {
  calls.clear();
  operations.endCall.mockReset().mockImplementation(async (callId) => ({
    callId,
    error: CallError.None,
    endReason: CallEndReason.User,
  }));
  operations.resumeCall.mockReset().mockResolvedValue();
  operations.getTranscriptHistory.mockReset().mockResolvedValue([]);
  operations.clearCall.mockReset();
}

export function emit<Name extends keyof CallListeners>(
  name: Name,
  ...values: Parameters<CallListeners[Name]>
): void {
  (listeners[name] as ((...values: Parameters<CallListeners[Name]>) => void) | undefined)?.(...values);
}

export const putCall = (callId: string, number: string, fields: Partial<NativeCall> = {}): void =>
  void calls.set(callId, {
    callId,
    state: CallState.Initiating,
    direction: CallDirection.Outgoing,
    otherSideNumber: number,
    ...fields,
  });

/** The line tells of a call's next states, one after the other. */
export function report(callId: string, ...states: CallState[]): void {
  for (const state of states) {
    const call = calls.get(callId);
    if (call) calls.set(callId, { ...call, state });
    emit("onCallStateChanged", callId, state, CallEndReason.None);
  }
}

export const hangUp = (callId: string, endReason: CallEndReason = CallEndReason.None): void =>
  emit("onCallStateChanged", callId, CallState.Ended, endReason);

export const say = (callId: string, text: string, sender = "sip_+12125550123_a", segmentId = text): void =>
  emit("onTranscriptionReceived", callId, text, sender, segmentId, true, "track");
