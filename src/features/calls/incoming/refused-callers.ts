import { useRingerStore } from "#/src/platform/rtc/ringer";
import { isHelp, selectIsCallingForHelp } from "../engine/emergency-call";
import { useCallStore } from "../engine/store";

function refuseCallers(): void {
  const { ringing } = useRingerStore.getState();
  if (ringing.length === 0 || !selectIsCallingForHelp(useCallStore.getState())) return;
  for (const call of ringing) if (!isHelp(call.number)) call.decline();
}

/** Nobody comes between the user and help but help itself. No screen's matter: there may be none. */
export function keepLineFreeForHelp(): void {
  useCallStore.subscribe(refuseCallers);
  useRingerStore.subscribe(refuseCallers);
}
