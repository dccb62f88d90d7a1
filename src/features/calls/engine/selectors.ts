import { CallState } from "#/src/platform/rtc/contract";
import { useCallStore } from "./store";
import type { CallEntry, CallStoreState } from "./types";

export const getEntry = (callId: string): CallEntry | undefined => useCallStore.getState().calls.get(callId);

export const isActiveCall = (callId: string): boolean => useCallStore.getState().activeCallId === callId;

export const selectActiveCall = ({ activeCallId, calls }: CallStoreState): CallEntry | null =>
  (activeCallId !== null && calls.get(activeCallId)) || null;

/** True as soon as the user has hung up, before the line confirms it. */
export const isOver = ({ state, isEnding }: Pick<CallEntry, "state" | "isEnding">): boolean =>
  state === CallState.Ended || isEnding === true;

/** Whether the call on the screen lives, or is being set up. */
export function selectIsOnCall(state: CallStoreState): boolean {
  const shown = selectActiveCall(state);
  return shown !== null && !isOver(shown);
}

export const useActiveCallEntry = (): CallEntry | null => useCallStore(selectActiveCall);

export const selectIsConnected = (state: CallStoreState): boolean =>
  selectActiveCall(state)?.state === CallState.Connected;

export const selectIsCallActive = (state: CallStoreState): boolean =>
  selectIsConnected(state) || selectActiveCall(state)?.state === CallState.Connecting;

/** A new list at each reading: subscribe to it through `useShallow`. */
export const selectHeldCalls = ({ calls }: CallStoreState): [string, CallEntry][] =>
  [...calls].filter(([, entry]) => entry.isOnHold);

export const selectFirstHeldCallId = (state: CallStoreState): string | null =>
  selectHeldCalls(state)[0]?.[0] ?? null;
