import { exposeControls, HAS_PHONE_CONTROLS } from "../phone";
import { randomUUID } from "../random-uuid";
import { createListeners } from "../subscription";
import type { NotificationChannel, NotificationService, PushMessage, ReceivedNotification } from "./contract";
import { deliver, isAllowed, received, responses, setHandler, trayActions, useTrayStore } from "./tray";

export type * from "./contract";

declare module "../phone" {
  interface PhoneControls {
    notifications: {
      /** A push reaches the phone; one without title and body is for the app alone. Answers its identifier. */
      push(message: PushMessage): string;
      /** What the phone lists, oldest first. */
      posted(): readonly ReceivedNotification[];
      /** The user taps a listed notification, the latest by default. The launch argument `notification` starts the app by one. */
      tap(identifier?: string): void;
      /** The user presses a button of a listed notification, the latest by default. */
      press(button: string, identifier?: string): void;
      /** The number at the app's icon. */
      badge(): number;
      channels(): Readonly<Record<string, NotificationChannel>>;
      /** The push service gives the phone a new address. */
      renewToken(token: string): void;
    };
  }
}

/** Random, since the service takes any browser that sends this token for this phone. */
let token = randomUUID();
const tokens = createListeners<{ data: unknown }>();

let badge = 0;
const channels: Record<string, NotificationChannel> = {};
const scheduled = new Map<string, ReturnType<typeof setTimeout>>();

export function receivePush({ title = "", body = "", data }: PushMessage): string {
  const identifier = randomUUID();
  void deliver({ request: { identifier, content: { title, body, data }, trigger: { type: "push" } } });
  return identifier;
}

const latest = () => useTrayStore.getState().posted.at(-1)?.request.identifier ?? "";

if (HAS_PHONE_CONTROLS)
  exposeControls("notifications", {
    push: receivePush,
    posted: () => useTrayStore.getState().posted,
    tap: (identifier = latest()) => trayActions.tap(identifier),
    press: (button, identifier = latest()) => trayActions.press(identifier, button),
    badge: () => badge,
    channels: () => channels,
    renewToken: (next) => {
      token = next;
      tokens.emit({ data: next });
    },
  });

const service: NotificationService = {
  getPermissionsAsync: async () => ({ granted: isAllowed() }),
  setNotificationChannelAsync: async (id, channel) => {
    channels[id] = channel;
  },
  setNotificationCategoryAsync: async (id, actions) => trayActions.setButtons(id, actions),
  getDevicePushTokenAsync: async () => ({ data: token }),
  addPushTokenListener: tokens.add,
  setBadgeCountAsync: async (count) => {
    badge = count;
    return true;
  },
  async scheduleNotificationAsync({ identifier = randomUUID(), content, trigger }) {
    const notification = { request: { identifier, content, trigger } };
    clearTimeout(scheduled.get(identifier));
    const post = () => {
      scheduled.delete(identifier);
      void deliver(notification);
    };
    if (trigger.seconds) scheduled.set(identifier, setTimeout(post, trigger.seconds * 1000));
    else post();
    return identifier;
  },
  async cancelScheduledNotificationAsync(identifier) {
    clearTimeout(scheduled.get(identifier));
    scheduled.delete(identifier);
  },
  dismissAllNotificationsAsync: async () => trayActions.clear(),
  getPresentedNotificationsAsync: async () => [...useTrayStore.getState().posted],
  dismissNotificationAsync: async (identifier) => trayActions.dismiss(identifier),
  setNotificationHandler: setHandler,
  addNotificationReceivedListener: received.add,
  addNotificationResponseReceivedListener: responses.add,
  useLastNotificationResponse: () => useTrayStore(({ lastResponse }) => lastResponse),
  getLastNotificationResponse: () => useTrayStore.getState().lastResponse,
  clearLastNotificationResponse: () => useTrayStore.setState({ lastResponse: null }),
  receivePush,
};

export const {
  getPermissionsAsync,
  setNotificationChannelAsync,
  setNotificationCategoryAsync,
  getDevicePushTokenAsync,
  addPushTokenListener,
  setBadgeCountAsync,
  scheduleNotificationAsync,
  cancelScheduledNotificationAsync,
  dismissAllNotificationsAsync,
  getPresentedNotificationsAsync,
  dismissNotificationAsync,
  setNotificationHandler,
  addNotificationReceivedListener,
  addNotificationResponseReceivedListener,
  useLastNotificationResponse,
  getLastNotificationResponse,
  clearLastNotificationResponse,
} = service;
