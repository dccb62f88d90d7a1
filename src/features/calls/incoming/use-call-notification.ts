import { useEffect, useEffectEvent, useState } from "react";
import { getLogger } from "#/src/foundation/logger";
import { appState } from "#/src/platform/app-state";
import type { IncomingCall } from "#/src/platform/rtc/ringer";
import {
  dismissIncomingCalls,
  forgetSaidToCall,
  showIncomingCall,
  useSaidToCalls,
} from "#/src/services/notifications/incoming-calls";

const logger = getLogger("incoming-call");

function useIsAway(): boolean {
  const [state, setState] = useState(appState.current);
  useEffect(() => {
    const subscription = appState.onChange(setState);
    return () => subscription.remove();
  }, []);
  return state === "background";
}

interface CallNotification {
  call: IncomingCall;
  caller: string;
  /** The phone's own question for the microphone lies in front then. */
  isAnswering: boolean;
  answer: () => void;
}

/** While the user is elsewhere, the phone tells of the call for as long as it rings, and takes the answer. */
export function useCallNotification({ call, caller, isAnswering, answer }: CallNotification): void {
  const { callId, number } = call;
  const isShown = useIsAway() && !isAnswering;
  const said = useSaidToCalls((calls) => calls[callId]);

  const respond = useEffectEvent(() => (said === "answer" ? answer() : call.decline()));
  useEffect(() => {
    if (!said) return;
    respond();
    forgetSaidToCall(callId);
  }, [said, callId]);

  useEffect(() => {
    if (!isShown) return;
    showIncomingCall(callId, number, caller).catch((error: unknown) =>
      logger.warn("The call's notification could not be shown", { error }),
    );
  }, [isShown, callId, number, caller]);
  useEffect(() => (isShown ? () => void dismissIncomingCalls(callId) : undefined), [isShown, callId]);
}
