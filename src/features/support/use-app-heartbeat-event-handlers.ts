import { useEffect } from "react";
import { toast } from "#/src/design-system/toast";
import { useHeartbeat } from "#/src/services/heartbeat/provider";
import { getSupportState, subscribeSupportStore } from "#/src/services/support/support-store";
import {
  createSupportBurstState,
  handleSupportReply,
  resetSupportBurstState,
  SUPPORT_NEW_REPLY_EVENT,
} from "./support-reply";

/** Mounted once, for as long as somebody is signed in. */
export function useAppHeartbeatEventHandlers(): void {
  const heartbeat = useHeartbeat();
  useEffect(() => {
    const burst = createSupportBurstState();
    let wasOpen = getSupportState().isScreenOpen;
    const stopWatching = subscribeSupportStore(({ isScreenOpen }) => {
      if (isScreenOpen && !wasOpen) {
        // The toast would cover the field in which the user writes.
        if (burst.toastId !== undefined) toast.dismiss(burst.toastId);
        resetSupportBurstState(burst);
      }
      wasOpen = isScreenOpen;
    });
    const stopListening = heartbeat.on(SUPPORT_NEW_REPLY_EVENT, (data) => {
      void handleSupportReply(data, { burst });
    });
    return () => {
      stopWatching();
      stopListening();
    };
  }, [heartbeat]);
}
