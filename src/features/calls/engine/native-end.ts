import { MavuRtc } from "#/src/platform/rtc";
import { CallError, CallState } from "#/src/platform/rtc/contract";
import { MavuRtcError } from "./errors";

/** The empty id ends the call in set-up. Rejects when the line didn't end the call. */
export async function endNativeCall(callId: string): Promise<void> {
  const result = await MavuRtc.endCall(callId);
  if (result.error !== CallError.None) throw new MavuRtcError(result);
}

export function isLiveOnLine(callId: string): boolean {
  const call = MavuRtc.getCall(callId);
  return call !== null && call.state !== CallState.Ended;
}
