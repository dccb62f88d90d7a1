import type { MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import { i18n } from "#/src/foundation/texts";
import { type NotificationChannel, setNotificationChannelAsync } from "#/src/platform/notifications";

export const ChannelId = {
  MissedCalls: "missed-calls",
  Voicemail: "voicemail",
  CallInProgress: "call-in-progress",
  Support: "support",
  Announcements: "announcements",
  Communication: "communication",
  General: "general",
  Reminders: "reminders",
} as const;
export type ChannelId = (typeof ChannelId)[keyof typeof ChannelId];

interface ChannelDefinition extends Omit<NotificationChannel, "name" | "description"> {
  id: ChannelId;
  name: MessageDescriptor;
  description: MessageDescriptor;
}

const SILENT_HIGH = { importance: "high", sound: null, enableVibrate: true, showBadge: true } as const;
const SILENT_DEFAULT = { ...SILENT_HIGH, importance: "default" } as const;

const NOTIFICATION_CHANNELS: readonly ChannelDefinition[] = [
  {
    id: ChannelId.MissedCalls,
    name: msg`Missed Calls`,
    description: msg`Notifications for missed incoming calls`,
    ...SILENT_HIGH,
  },
  {
    id: ChannelId.Voicemail,
    name: msg`Voicemail`,
    description: msg`New voicemail message notifications`,
    ...SILENT_HIGH,
  },
  {
    id: ChannelId.CallInProgress,
    name: msg`Call In Progress`,
    description: msg`Reminder to return to an active call`,
    ...SILENT_HIGH,
    enableVibrate: false,
    showBadge: false,
  },
  {
    id: ChannelId.Support,
    name: msg`Support`,
    description: msg`Messages from the support team`,
    ...SILENT_HIGH,
  },
  {
    id: ChannelId.Announcements,
    name: msg`Announcements`,
    description: msg`Updates and announcements from Mavu`,
    importance: "high",
    enableVibrate: true,
    showBadge: true,
  },
  {
    id: ChannelId.Communication,
    name: msg`Communication`,
    description: msg`Updates and campaigns`,
    ...SILENT_DEFAULT,
  },
  {
    id: ChannelId.General,
    name: msg`General`,
    description: msg`App updates, downtime notices, and other alerts`,
    ...SILENT_DEFAULT,
  },
  {
    id: ChannelId.Reminders,
    name: msg`Reminders`,
    description: msg`Scheduled reminders and nudges`,
    ...SILENT_DEFAULT,
    showBadge: false,
  },
];

/** Creates the channels, or gives them their present names. Rejects when one of them can't be created. */
export async function setupNotificationChannels(): Promise<void> {
  await Promise.all(
    NOTIFICATION_CHANNELS.map(({ id, name, description, ...settings }) =>
      setNotificationChannelAsync(id, {
        ...settings,
        name: i18n._(name),
        description: i18n._(description),
      }),
    ),
  );
}
