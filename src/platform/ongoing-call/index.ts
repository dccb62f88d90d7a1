import notifee, {
  AndroidCategory,
  AndroidForegroundServiceType,
  AndroidGroupAlertBehavior,
  type Event,
  EventType,
} from "react-native-notify-kit";
import { createQueue } from "#/packages/core/queue";
import { appState } from "../app-state";
import { report } from "../report";
import type { OngoingCall, SetOngoingCall } from "./contract";

const ID = "ongoing_call";
const END = "end";

let current: OngoingCall | undefined;
let told: OngoingCall | undefined;
const tasks = new Set<() => void>();

/** In the background Android lets no service start, but the notification of a running one can still be changed. */
const tell = ({ channelId, title, body, endLabel }: OngoingCall) =>
  notifee.displayNotification({
    id: ID,
    title,
    body,
    android: {
      channelId,
      asForegroundService: !told || appState.current() === "active",
      // The one type that asks for no permission of the user's.
      foregroundServiceTypes: [AndroidForegroundServiceType.FOREGROUND_SERVICE_TYPE_PHONE_CALL],
      category: AndroidCategory.CALL,
      smallIcon: "notification_icon",
      // No banner over the captions, whatever the channel is allowed.
      groupId: ID,
      groupAlertBehavior: AndroidGroupAlertBehavior.SUMMARY,
      ongoing: true,
      autoCancel: false,
      actions: [{ title: endLabel, pressAction: { id: END } }],
    },
  });

async function follow(): Promise<void> {
  await current?.makeChannel();
  const call = current;
  if (call) {
    await tell(call);
    told = call;
  } else if (told) {
    told = undefined;
    await notifee.stopForegroundService();
    for (const finish of tasks) finish();
    tasks.clear();
  }
}

/** One change after the other: a service that is told to stop before it has started would never stop. */
const inOrder = createQueue();
function followInTurn(): void {
  // Where Android refuses the service, the call goes on without.
  inOrder(follow).catch((error) => report("the notice of the call was refused", { error }));
}

async function respond({ type, detail }: Event): Promise<void> {
  if (type === EventType.ACTION_PRESS && detail.pressAction?.id === END) current?.end();
}

// Behind other apps React Native's timers run only for as long as such a task lasts.
notifee.registerForegroundService(
  () =>
    new Promise((resolve) => {
      if (current) tasks.add(resolve);
      else resolve();
    }),
);
notifee.onBackgroundEvent(respond);
notifee.onForegroundEvent(respond);
appState.onChange((state) => {
  // Android may have refused the service in the background; now it allows it.
  if (state === "active" && current && !told) followInTurn();
});

export const setOngoingCall: SetOngoingCall = (call) => {
  current = call;
  followInTurn();
};
