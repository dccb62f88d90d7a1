import * as system from "expo-notifications";
import { Platform } from "react-native";
import { useRingerStore } from "../rtc/ringer";
import { noticePush } from "./call-push";
import type { NotificationService } from "./contract";

export type * from "./contract";

const IMPORTANCE = { default: system.AndroidImportance.DEFAULT, high: system.AndroidImportance.HIGH };
const { NOTIFICATION_COMMUNICATION_REQUEST, NOTIFICATION_RINGTONE } = system.AndroidAudioUsage;
const RINGING = {
  // Up to Android 12, phones that ring aloud may not vibrate for a ringtone.
  usage: Number(Platform.Version) < 33 ? NOTIFICATION_COMMUNICATION_REQUEST : NOTIFICATION_RINGTONE,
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
  // Nothing to do: Android itself counts the notifications in its list. The library would empty that list to set 0.
  setBadgeCountAsync: async () => true,
  receivePush(message) {
    const { tag: identifier, channelId } = noticePush(message);
    const { title, body, data } = message;
    // Android mutes an app that alerts too often: what came of one call must not keep the next from being felt.
    const sound = useRingerStore.getState().ringing.length === 0;
    void system.scheduleNotificationAsync({
      identifier,
      content: { title, body, data, sound },
      trigger: { channelId },
    });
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
  getPresentedNotificationsAsync,
  dismissNotificationAsync,
  setNotificationHandler,
  addNotificationReceivedListener,
  addNotificationResponseReceivedListener,
  useLastNotificationResponse,
  getLastNotificationResponse,
  clearLastNotificationResponse,
  receivePush,
} = service;
