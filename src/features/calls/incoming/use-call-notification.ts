import { t } from "@lingui/core/macro";
import { useEffect, useState } from "react";
import { getLogger } from "#/src/foundation/logger";
import { appState } from "#/src/platform/app-state";
import {
  dismissNotificationAsync,
  scheduleNotificationAsync,
  setNotificationChannelAsync,
} from "#/src/platform/notifications";

const logger = getLogger("incoming-call");
const CHANNEL = "incoming-calls";

async function notify(identifier: string, title: string, body: string): Promise<void> {
  await setNotificationChannelAsync(CHANNEL, {
    name: t`Incoming calls`,
    description: t`Calls that ring while Mavu is in the background`,
    importance: "high",
    enableVibrate: true,
    showBadge: false,
  });
  await scheduleNotificationAsync({
    identifier,
    content: { title, body, data: { notification_type: "incoming-call" }, sound: true },
    trigger: { channelId: CHANNEL },
  });
}

function useIsAway(): boolean {
  const [state, setState] = useState(appState.current);
  useEffect(() => {
    const subscription = appState.onChange(setState);
    return () => subscription.remove();
  }, []);
  return state === "background";
}

/** While the user is elsewhere, the phone tells of the call for as long as it rings. */
export function useCallNotification(callId: string, caller: string): void {
  const isAway = useIsAway();
  useEffect(() => {
    if (!isAway) return;
    const identifier = `incoming-call-${callId}`;
    const posted = notify(identifier, caller, t`Incoming call`).catch((error: unknown) =>
      logger.warn("The call's notification could not be shown", { error }),
    );
    return () => void posted.then(() => dismissNotificationAsync(identifier)).catch(() => {});
  }, [isAway, callId, caller]);
}
