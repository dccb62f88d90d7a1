import { t } from "@lingui/core/macro";
import { useEffect, useEffectEvent, useState } from "react";
import { getLogger } from "#/src/foundation/logger";
import { appState } from "#/src/platform/app-state";
import {
  addNotificationResponseReceivedListener,
  dismissNotificationAsync,
  type NotificationResponse,
  scheduleNotificationAsync,
  setNotificationCategoryAsync,
  setNotificationChannelAsync,
} from "#/src/platform/notifications";

const logger = getLogger("incoming-call");
const CHANNEL = "incoming-calls";
const BUTTONS = "incoming_call";
const ANSWER = "answer";
const DECLINE = "decline";

/** As long as the sound. A deaf user's phone has to be felt. */
const BUZZES_MS = [0, ...Array.from({ length: 15 }, () => [900, 1100]).flat()];

async function notify(identifier: string, title: string, body: string): Promise<void> {
  await setNotificationChannelAsync(CHANNEL, {
    name: t`Incoming calls`,
    description: t`Calls that ring while Mavu is in the background`,
    importance: "high",
    sound: "incoming_call.ogg",
    isRinging: true,
    enableVibrate: true,
    vibrationPattern: BUZZES_MS,
    showBadge: false,
  });
  await setNotificationCategoryAsync(BUTTONS, [
    { identifier: DECLINE, buttonTitle: t`Decline`, options: { opensAppToForeground: false } },
    { identifier: ANSWER, buttonTitle: t`Answer`, options: { opensAppToForeground: true } },
  ]);
  await scheduleNotificationAsync({
    identifier,
    content: {
      title,
      body,
      data: { notification_type: "incoming-call" },
      sound: true,
      categoryIdentifier: BUTTONS,
    },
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

interface CallNotification {
  callId: string;
  caller: string;
  answer: () => void;
  decline: () => void;
}

/** While the user is elsewhere, the phone tells of the call for as long as it rings, and takes the answer. */
export function useCallNotification({ callId, caller, answer, decline }: CallNotification): void {
  const isAway = useIsAway();
  const identifier = `incoming-call-${callId}`;

  const respond = useEffectEvent(({ notification, actionIdentifier }: NotificationResponse) => {
    if (notification.request.identifier !== identifier) return;
    if (actionIdentifier === ANSWER) answer();
    if (actionIdentifier === DECLINE) decline();
  });
  useEffect(() => {
    const subscription = addNotificationResponseReceivedListener((response) => respond(response));
    return () => subscription.remove();
  }, []);

  useEffect(() => {
    if (!isAway) return;
    const posted = notify(identifier, caller, t`Incoming call`).catch((error: unknown) =>
      logger.warn("The call's notification could not be shown", { error }),
    );
    return () => void posted.then(() => dismissNotificationAsync(identifier)).catch(() => {});
  }, [isAway, identifier, caller]);
}
