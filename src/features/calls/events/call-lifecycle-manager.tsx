import { useEffect } from "react";
import { registerCallActivity } from "#/src/foundation/on-call";
import { registerCallActions } from "#/src/services/deep-links/call-actions";
import { dismissEndedCall } from "../ended/dismiss-call";
import { askForPlaceOfHelp, isEmergency } from "../engine/emergency-call";
import { selectIsConnected, selectIsOnCall } from "../engine/selectors";
import { startCall } from "../engine/start-call";
import { useCallStore } from "../engine/store";
import { keepLineFreeForHelp } from "../incoming/refused-callers";
import { showRingingCallNotifications } from "../incoming/ringing-notifications";
import { followOngoingCall } from "../overlay/ongoing-call";
import { handleNativeCallAction } from "./adoption";
import { useAuthTokenBridge } from "./auth-token-bridge";
import { installCallListeners } from "./call-listeners";
import { followMicrophonePermission } from "./call-media";
import { useCallPersistence } from "./transcript-saving";

const isOnCall = (): boolean => selectIsOnCall(useCallStore.getState());

registerCallActions({
  canCall: (number) => !isOnCall() || isEmergency(number),
  startCall(callKind, number, originScreen) {
    if (isOnCall() && isEmergency(number)) return askForPlaceOfHelp(number);
    // The new call closes the screen of the last one.
    if (!isOnCall()) dismissEndedCall();
    return startCall(callKind, number, originScreen);
  },
  handleNativeCallAction,
});
registerCallActivity({
  isConnected: () => selectIsConnected(useCallStore.getState()),
  hasCalls() {
    const {
      calls,
      pendingOutgoingCallContext: attempt,
      callErrorScreenState: failed,
    } = useCallStore.getState();
    return calls.size > 0 || attempt !== null || failed !== null;
  },
  subscribe: useCallStore.subscribe,
});
followOngoingCall();
keepLineFreeForHelp();
showRingingCallNotifications();

/** Connects the app with the phone's calls for as long as it runs, signed in or not. */
export function CallLifecycleManager() {
  useAuthTokenBridge();
  useCallPersistence();
  useEffect(installCallListeners, []);
  useEffect(followMicrophonePermission, []);
  return null;
}
