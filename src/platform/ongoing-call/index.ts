import notifee, {
  AndroidCategory,
  AndroidForegroundServiceType,
  AndroidGroupAlertBehavior,
  type Event,
  EventType,
} from "react-native-notify-kit";
import type { KeepCallGoing, OngoingCall } from "./contract";

const ID = "ongoing_call";
const END = "end";

let current: OngoingCall | undefined;
let finishTask: (() => void) | undefined;
let last: Promise<unknown> = Promise.resolve();

/** A service told to stop before it has started would never stop. */
function inTurn(step: () => Promise<unknown>): void {
  // A phone that refuses the service still has the call.
  last = last.then(step).catch(() => {});
}

async function respond({ type, detail }: Event): Promise<void> {
  if (type === EventType.ACTION_PRESS && detail.pressAction?.id === END) current?.end();
}

// Behind other apps React Native's timers run only for as long as such a task lasts.
notifee.registerForegroundService(
  () =>
    new Promise((resolve) => {
      finishTask = resolve;
      if (!current) resolve();
    }),
);
notifee.onBackgroundEvent(respond);

export const keepCallGoing: KeepCallGoing = (call) => {
  current = call;
  const stopListening = notifee.onForegroundEvent(respond);
  const { channelId, title, body, endLabel } = call;
  inTurn(async () => {
    await call.makeChannel();
    await notifee.displayNotification({
      id: ID,
      title,
      body,
      android: {
        channelId,
        asForegroundService: true,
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
  });
  return () => {
    current = undefined;
    stopListening();
    inTurn(async () => {
      await notifee.stopForegroundService();
      finishTask?.();
    });
  };
};
