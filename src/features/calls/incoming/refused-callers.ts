import { useRingerStore } from "#/src/platform/rtc/ringer";
import { isHelp, selectIsCallingForHelp } from "../engine/emergency-call";
import { removeCallFromStore } from "../engine/remove-call";
import { useCallStore } from "../engine/store";

function refuseCallers(): void {
  const { ringing } = useRingerStore.getState();
  if (ringing.length === 0 || !selectIsCallingForHelp(useCallStore.getState())) return;
  for (const { callId, number, decline } of ringing) {
    if (isHelp(number)) continue;
    decline();
    // The line takes a moment to let go of them, and help can't be called while another call has the screen.
    removeCallFromStore(callId);
  }
}

/** While the user calls for help, all other callers are declined, but not help that calls back. Works without screens. */
export function keepLineFreeForHelp(): void {
  useCallStore.subscribe(refuseCallers);
  useRingerStore.subscribe(refuseCallers);
}
