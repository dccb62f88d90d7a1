import { useEffect } from "react";
import { registerCallActivity } from "#/src/foundation/on-call";
import { CallState } from "#/src/platform/rtc/contract";
import { registerCallActions } from "#/src/services/deep-links/call-actions";
import { dismissEndedCall } from "../ended/dismiss-call";
import { askForPlaceOfHelp, isHelp } from "../engine/emergency-call";
import { isOver, selectActiveCall, selectIsConnected } from "../engine/selectors";
import { startCall } from "../engine/start-call";
import { useCallStore } from "../engine/store";
import { keepLineFreeForHelp } from "../incoming/refused-callers";
import { followOngoingCall } from "../overlay/ongoing-call";
import { handleNativeCallAction } from "./adoption";
import { useAuthTokenBridge } from "./auth-token-bridge";
import { installCallListeners } from "./call-listeners";
import { followMicrophonePermission } from "./call-media";
import { useCallPersistence } from "./transcript-saving";

registerCallActions({
  startCall(callKind, number, originScreen) {
    const shown = selectActiveCall(useCallStore.getState());
    // Help joins a running call, which no other call may interrupt.
    if (shown?.state === CallState.Connected && !isOver(shown) && isHelp(number))
      return askForPlaceOfHelp(number);
    // Whoever agrees to a call is done with the last one.
    if (shown && isOver(shown)) dismissEndedCall();
    return startCall(callKind, number, originScreen);
  },
  handleNativeCallAction,
});
registerCallActivity({
  isConnected: () => selectIsConnected(useCallStore.getState()),
  hasCalls: () => useCallStore.getState().calls.size > 0,
  subscribe: useCallStore.subscribe,
});
followOngoingCall();
keepLineFreeForHelp();

/** Lets the phone's calls into the app for as long as it runs, signed in or not. */
export function CallLifecycleManager() {
  useAuthTokenBridge();
  useCallPersistence();
  useEffect(installCallListeners, []);
  useEffect(followMicrophonePermission, []);
  return null;
}
