import { useEffect, useState } from "react";
import { CommunicationPreference } from "#/src/api/enums";
import { CallState } from "#/src/platform/rtc/contract";

/**
 * Counts the requests to open the keyboard. For users who prefer to type, each call makes one, as soon as it is
 * connected and nothing covers the text field.
 */
export function useConnectedKeyboardOpenRequest({
  activeCallId,
  callState,
  communicationPreference,
  keyboardOpenBlocked = false,
}: {
  activeCallId: string | null;
  callState: CallState;
  communicationPreference: CommunicationPreference | undefined;
  keyboardOpenBlocked?: boolean;
}): number {
  const [requested, setRequested] = useState<ReadonlySet<string>>(new Set());
  useEffect(() => {
    const types = communicationPreference === CommunicationPreference.TYPING;
    if (activeCallId === null || callState !== CallState.Connected || !types || keyboardOpenBlocked) return;
    setRequested((calls) => (calls.has(activeCallId) ? calls : new Set([...calls, activeCallId])));
  }, [activeCallId, callState, communicationPreference, keyboardOpenBlocked]);
  return requested.size;
}
