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
/** For a running app, which can decline without being opened. */
const BUTTONS_OF_RUNNING_APP = "ringing_call";

/** As long as the sound. A deaf user's phone has to be felt. */
const BUZZES_MS = [0, ...Array.from({ length: 15 }, () => [900, 1100]).flat()];

/** The phone keeps both, and so shows a call with its sound and buttons while the app is killed. */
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

/** What the phone is to tell now. */
let told: RingingCall | undefined;

export const isToldOf = (callId: unknown): boolean => told?.callId === callId;

/** Only what Android lists can be taken away, and it lists a notification some steps after it has taken it. */
const inOrder = createQueue();

/** One that it refuses is never listed. */
async function untilListed(identifier: string, title: string): Promise<void> {
  const isThis = ({ request }: ReceivedNotification) =>
    request.identifier === identifier && request.content.title === title;
  for (let look = 0; look < 50; look++) if ((await getPresentedNotificationsAsync()).some(isThis)) return;
}

async function show(call: RingingCall): Promise<void> {
  const { callId, number, caller } = call;
  await prepareForIncomingCalls();
  if (told !== call) return;
  // Takes the place of the push about the same call.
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

/** Of one call, or of all. */
export const dismissIncomingCalls = (endedId?: string): Promise<void> =>
  inOrder(() =>
    dismissNotifications(
      ({ notification_type, callId }) =>
        notification_type === INCOMING_CALL_TYPE && (endedId === undefined || callId === endedId),
    ),
  );

/** The phone tells of one call at a time, or of none. */
export async function tellOfCall(call: RingingCall | undefined): Promise<void> {
  const former = told;
  if (former?.callId === call?.callId && former?.caller === call?.caller) return;
  told = call;
  if (former && !isToldOf(former.callId)) void dismissIncomingCalls(former.callId);
  if (call) await inOrder(() => show(call));
}

type Said = typeof ANSWER | typeof DECLINE;

/** What the user has said in a call's notification, by the call's id. In an app that was killed it comes before the call. */
export const useSaidToCalls = create<Partial<Record<string, Said>>>()(() => ({}));

/** It counts once: the call may ring on, and be drawn anew. */
export const forgetSaidToCall = (callId: string): void => useSaidToCalls.setState({ [callId]: undefined });

function remember(response: NotificationResponse | null): void {
  const data = response ? getNotificationData(response) : undefined;
  const action = response?.actionIdentifier;
  if (data?.notification_type !== INCOMING_CALL_TYPE || typeof data.callId !== "string") return;
  if (action === ANSWER || action === DECLINE) useSaidToCalls.setState({ [data.callId]: action });
}
addNotificationResponseReceivedListener(remember);
remember(getLastNotificationResponse());
