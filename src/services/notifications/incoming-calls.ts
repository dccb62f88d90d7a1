import { t } from "@lingui/core/macro";
import { create } from "zustand";
import { createQueue } from "#/packages/core/queue";
import {
  addNotificationResponseReceivedListener,
  getLastNotificationResponse,
  getPresentedNotificationsAsync,
  type NotificationResponse,
  type ReceivedNotification,
  scheduleNotificationAsync,
  setNotificationCategoryAsync,
  setNotificationChannelAsync,
} from "#/src/platform/notifications";
import {
  INCOMING_CALL_BUTTONS,
  INCOMING_CALL_TYPE,
  INCOMING_CALLS_CHANNEL,
  type IncomingCallData,
  incomingCallTag,
} from "#/src/platform/notifications/call-push";
import { dismissNotifications } from "./dismiss";
import { getNotificationData } from "./payload";

const ANSWER = "answer";
const DECLINE = "decline";
/** The buttons while the app is running: it can then decline without being opened. */
const BUTTONS_OF_RUNNING_APP = "ringing_call";

/** Vibrates as long as the sound plays, since a deaf user has to feel the call. */
const BUZZES_MS = [0, ...Array.from({ length: 15 }, () => [900, 1100]).flat()];

/** The phone keeps the channel and the buttons, and uses them for a call's push even if the app isn't running. */
export async function prepareForIncomingCalls(): Promise<void> {
  await setNotificationChannelAsync(INCOMING_CALLS_CHANNEL, {
    name: t`Incoming calls`,
    description: t`Calls that ring while Mavu is in the background`,
    importance: "high",
    sound: "incoming_call.ogg",
    isRinging: true,
    enableVibrate: true,
    vibrationPattern: BUZZES_MS,
    showBadge: false,
  });
  const answer = { identifier: ANSWER, buttonTitle: t`Answer`, options: { opensAppToForeground: true } };
  const decline = { identifier: DECLINE, buttonTitle: t`Decline` };
  await setNotificationCategoryAsync(INCOMING_CALL_BUTTONS, [
    { ...decline, options: { opensAppToForeground: true } },
    answer,
  ]);
  await setNotificationCategoryAsync(BUTTONS_OF_RUNNING_APP, [
    { ...decline, options: { opensAppToForeground: false } },
    answer,
  ]);
}

interface RingingCall {
  callId: string;
  number: string;
  caller: string;
}

/** The call that the notification is about, or should be as soon as Android has shown it. */
let notifiedCall: RingingCall | undefined;

export const isNotifiedCall = (callId: unknown): boolean => notifiedCall?.callId === callId;

/** Shows and removes one after the other: Android lists a notification late, and can only remove listed ones. */
const inOrder = createQueue();

/** Gives up after 50 looks, since Android never lists a notification that it refuses. */
async function untilListed(identifier: string, title: string): Promise<void> {
  const isThis = ({ request }: ReceivedNotification) =>
    request.identifier === identifier && request.content.title === title;
  for (let look = 0; look < 50; look++) if ((await getPresentedNotificationsAsync()).some(isThis)) return;
}

async function show(call: RingingCall): Promise<void> {
  const { callId, number, caller } = call;
  await prepareForIncomingCalls();
  if (notifiedCall !== call) return;
  // The same identifier as that of the push about this call, which is thus replaced.
  const identifier = incomingCallTag(callId);
  await scheduleNotificationAsync({
    identifier,
    content: {
      title: caller,
      body: t`Incoming call`,
      data: { notification_type: INCOMING_CALL_TYPE, callId, number } satisfies IncomingCallData,
      sound: true,
      categoryIdentifier: BUTTONS_OF_RUNNING_APP,
    },
    trigger: { channelId: INCOMING_CALLS_CHANNEL },
  });
  await untilListed(identifier, caller);
}

/** Removes the notification of one call, or without an id those of all. */
export const dismissIncomingCalls = (endedId?: string): Promise<void> =>
  inOrder(() =>
    dismissNotifications(
      ({ notification_type, callId }) =>
        notification_type === INCOMING_CALL_TYPE && (endedId === undefined || callId === endedId),
    ),
  );

/** Shows the notification of this call and removes the one before; `undefined` only removes. */
export async function setNotifiedCall(call: RingingCall | undefined): Promise<void> {
  const former = notifiedCall;
  if (former?.callId === call?.callId && former?.caller === call?.caller) return;
  notifiedCall = call;
  if (former && !isNotifiedCall(former.callId)) void dismissIncomingCalls(former.callId);
  if (call) await inOrder(() => show(call));
}

type CallButton = typeof ANSWER | typeof DECLINE;

/**
 * The button that the user pressed in a call's notification, by the call's id. The press may have started the app: then
 * it is known before the call.
 */
export const usePressedButtons = create<Partial<Record<string, CallButton>>>()(() => ({}));

/** Called once the button has taken effect: the call may go on ringing, and must not be answered twice. */
export const forgetPressedButton = (callId: string): void =>
  usePressedButtons.setState({ [callId]: undefined });

function rememberPressedButton(response: NotificationResponse | null): void {
  const data = response ? getNotificationData(response) : undefined;
  const action = response?.actionIdentifier;
  if (data?.notification_type !== INCOMING_CALL_TYPE || typeof data.callId !== "string") return;
  if (action === ANSWER || action === DECLINE) usePressedButtons.setState({ [data.callId]: action });
}
addNotificationResponseReceivedListener(rememberPressedButton);
rememberPressedButton(getLastNotificationResponse());
