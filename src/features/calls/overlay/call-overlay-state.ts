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

/** Whether the app is covered by a call, or by the screen of an ended or failed one. */
export const useIsCallOnScreen = (): boolean =>
  useCallStore(
    (state) =>
      state.callErrorScreenState !== null ||
      getCallOverlayState({ activeCall: selectActiveCall(state) }) !== CallOverlayState.Hidden,
  );

/** Which screen of the active call covers the app. */
export function getCallOverlayState({
  activeCall,
}: {
  activeCall: Pick<CallEntry, "state" | "direction" | "isEnding" | "hasShownCallScreen"> | null;
}): CallOverlayState {
  if (!activeCall) return CallOverlayState.Hidden;
  const { state, direction, isEnding, hasShownCallScreen } = activeCall;
  if (isEnding) return CallOverlayState.Ended;
  if (direction === CallDirection.Incoming) {
    // A ringing call has a window of its own. Once the user has answered, it counts as active while it still connects.
    if (state === CallState.Ringing && !hasShownCallScreen) return CallOverlayState.Hidden;
    if (state === CallState.Ringing || state === CallState.Connecting) return CallOverlayState.Active;
  }
  return OVERLAY_STATES[state] ?? CallOverlayState.Hidden;
}
