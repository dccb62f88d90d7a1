import { CallDirection, CallState } from "#/src/platform/rtc/contract";
import { selectActiveCall } from "../engine/selectors";
import { useCallStore } from "../engine/store";
import type { CallEntry } from "../engine/types";

export const CallOverlayState = {
  Hidden: "hidden",
  Connecting: "connecting",
  Active: "active",
  Ended: "ended",
} as const;
export type CallOverlayState = (typeof CallOverlayState)[keyof typeof CallOverlayState];

const OVERLAY_STATES: Partial<Record<CallState, CallOverlayState>> = {
  [CallState.Initiating]: CallOverlayState.Connecting,
  [CallState.Ringing]: CallOverlayState.Connecting,
  [CallState.Connecting]: CallOverlayState.Connecting,
  [CallState.Connected]: CallOverlayState.Active,
  [CallState.Ended]: CallOverlayState.Ended,
};

/** Whether a call covers the app, or what became of it. */
export const useIsCallOnScreen = (): boolean =>
  useCallStore(
    (state) =>
      state.callErrorScreenState !== null ||
      getCallOverlayState({ activeCall: selectActiveCall(state) }) !== CallOverlayState.Hidden,
  );

/** What of a call covers the app. */
export function getCallOverlayState({
  activeCall,
}: {
  activeCall: Pick<CallEntry, "state" | "direction" | "isEnding" | "hasShownCallScreen"> | null;
}): CallOverlayState {
  if (!activeCall) return CallOverlayState.Hidden;
  const { state, direction, isEnding, hasShownCallScreen } = activeCall;
  if (isEnding) return CallOverlayState.Ended;
  if (direction === CallDirection.Incoming) {
    // The phone itself rings; once answered, the call is on as far as the user is concerned.
    if (state === CallState.Ringing && !hasShownCallScreen) return CallOverlayState.Hidden;
    if (state === CallState.Ringing || state === CallState.Connecting) return CallOverlayState.Active;
  }
  return OVERLAY_STATES[state] ?? CallOverlayState.Hidden;
}
