import { MavuRtc } from "#/src/platform/rtc";
import { CallDirection } from "#/src/platform/rtc/contract";
import { useRingerStore } from "#/src/platform/rtc/ringer";
import { abandonStaleCall } from "../engine/abandoned-calls";
import { getCallerNumber } from "../engine/build-call-entry";
import { isEmergency, selectIsCallingForHelp } from "../engine/emergency-call";
import { removeCallFromStore } from "../engine/remove-call";
import { getEntry, isActiveCall } from "../engine/selectors";
import { useCallStore } from "../engine/store";

function refuseCallers(): void {
  const { ringing } = useRingerStore.getState();
  if (ringing.length === 0 || !selectIsCallingForHelp(useCallStore.getState())) return;
  for (const { callId, number, decline } of ringing) {
    if (!isEmergency(number)) decline();
    // Also removed if help is calling back: the user's own call for help can't start while another call has the screen.
    removeCallFromStore(callId);
  }
}

/** While the user calls for help, all other callers are declined, but not help that calls back. Works without screens. */
export function keepLineFreeForHelp(): void {
  useCallStore.subscribe(refuseCallers);
  useRingerStore.subscribe(refuseCallers);
}

/**
 * Hangs up on a caller who would come between the user and help, and answers whether it did. The user may have
 * answered this caller just before calling for help: on a bad network, the app hears late that they are connected.
 */
export function refuseForHelp(callId: string): boolean {
  const call = MavuRtc.getCall(callId);
  const hasBeenSpokenTo = getEntry(callId)?.startTime !== undefined;
  if (call?.direction !== CallDirection.Incoming || isActiveCall(callId) || hasBeenSpokenTo) return false;
  if (isEmergency(getCallerNumber(call) ?? "") || !selectIsCallingForHelp(useCallStore.getState()))
    return false;
  removeCallFromStore(callId);
  void abandonStaleCall(callId);
  return true;
}
