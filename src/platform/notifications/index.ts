import * as system from "expo-notifications";
import { randomUUID } from "../random-uuid";
import type { NotificationService } from "./contract";

export type * from "./contract";

const IMPORTANCE = { default: system.AndroidImportance.DEFAULT, high: system.AndroidImportance.HIGH };
const RINGING = {
  usage: system.AndroidAudioUsage.NOTIFICATION_RINGTONE,
  contentType: system.AndroidAudioContentType.SONIFICATION,
};

const service: NotificationService = {
  ...system,
  setNotificationChannelAsync: (id, { isRinging, importance, ...channel }) =>
    system.setNotificationChannelAsync(id, {
      ...channel,
      importance: IMPORTANCE[importance],
      ...(isRinging && { audioAttributes: RINGING }),
    }),
  scheduleNotificationAsync: ({ trigger: { channelId, seconds }, ...notification }) =>
    system.scheduleNotificationAsync({
      ...notification,
      trigger: seconds
        ? { type: system.SchedulableTriggerInputTypes.TIME_INTERVAL, channelId, seconds, repeats: false }
        : { channelId },
    }),
  receivePush({ title, body, data }) {
    const identifier = randomUUID();
    void system.scheduleNotificationAsync({ identifier, content: { title, body, data }, trigger: null });
    return identifier;
  },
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
  dismissNotificationAsync,
  setNotificationHandler,
  addNotificationReceivedListener,
  addNotificationResponseReceivedListener,
  useLastNotificationResponse,
  clearLastNotificationResponse,
  receivePush,
} = service;
