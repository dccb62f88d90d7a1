import { callActions, useCallStore } from "./store";

/** Forgets a call; when it was the active one, no call is active any more. */
export function removeCallFromStore(callId: string): void {
  const { calls, activeCallId } = useCallStore.getState();
  if (!calls.has(callId)) return;
  callActions.removeCall(callId);
  if (activeCallId === callId) callActions.setActiveCallId(null);
}
