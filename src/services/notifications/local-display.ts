/*
 * Turns received push payloads into notifications that the app posts itself. The call and
 * voicemail handlers start a refresh of the lists, work out a title from the caller's number and
 * post to their channel, while the general handler posts the texts it was given. All three go
 * through one posting helper and log a scheduling failure instead of rejecting. The data posted
 * with a call carries a source mark by which the manager recognises the app's own notifications.
 */
import { t } from "@lingui/core/macro";
import { refetchRecentCalls } from "#/src/api/queries/calls";
import { refetchVoicemailsList } from "#/src/api/queries/voicemails";
import { getLogger } from "#/src/foundation/logger";
import { formatPhoneNumber, ownRegion } from "#/src/foundation/phone-numbers/phone-number";
import { type ReceivedNotification, scheduleNotificationAsync } from "#/src/platform/notifications";
import { MavuRtc } from "#/src/platform/rtc";
import { ChannelId } from "./channels";
import { getNotificationData, getNotificationType } from "./payload";
import { LocalNotificationSource, type NotificationData, NotificationType } from "./types";

const logger = getLogger("notifications");

/** The backend knows a caller's number alone, so the app shows these pushes itself, with the contact's name. */
export function isAndroidBackendCallNotification(notification: ReceivedNotification): boolean {
  const type = getNotificationType(notification);
  return (
    getNotificationData(notification)?.origin === "quendo-backend" &&
    (type === NotificationType.MissedCall || type === NotificationType.Voicemail)
  );
}

/** If this fails, the list is refreshed when it is next shown. */
export const refreshRecents = () => void refetchRecentCalls().catch(() => {});
export const refreshVoicemails = () => void refetchVoicemailsList();

/**
 * Tries the contact's name first, then the formatted number. A failed lookup and a contact with an
 * empty name both count as no contact. The source is returned so that the log can tell which way
 * was taken without naming the caller.
 */
async function titleFor(
  number: string | undefined,
): Promise<{ title: string; source: "contact" | "formatted_phone" }> {
  const contact = number ? await MavuRtc.lookupContact(number).catch(() => null) : null;
  if (contact?.name) return { title: contact.name, source: "contact" };
  const title = formatPhoneNumber(number, ownRegion(), {
    onNativeFormatError: (error) => logger.error("Failed to format the caller's number", { error }),
  });
  return { title, source: "formatted_phone" };
}

/**
 * Leaves a rejection to the caller, so each handler can log it in its own words.
 */
const post = (channelId: ChannelId, title: string, body: string, data: Record<string, unknown>) =>
  scheduleNotificationAsync({ content: { title, body, data, sound: true }, trigger: { channelId } });

/**
 * The refresh starts before the first await, so the list is updated even if the lookup is slow or
 * posting fails.
 */
export async function handleMissedCallReceived({ number, callSid }: NotificationData): Promise<void> {
  refreshRecents();
  const { title } = await titleFor(number);
  try {
    // The source mark keeps handleReceived in the manager from refreshing the lists a second time
    // for this notification. An empty callSid adds no key, since spreading a falsy value adds
    // nothing.
    await post(ChannelId.MissedCalls, title, t`Missed call`, {
      type: NotificationType.MissedCall,
      number,
      localNotificationSource: LocalNotificationSource.BackendCallNotification,
      ...(callSid && { callSid }),
    });
  } catch (error) {
    logger.error("Failed to display missed call", { error });
  }
}

export async function handleVoicemailReceived(data: NotificationData): Promise<void> {
  const { type, number, callSid, deepLink } = data;
  // Also narrows number to a string for the code below. An empty string passes here, and titleFor
  // then skips the lookup.
  if (type !== NotificationType.Voicemail || typeof number !== "string") {
    logger.error("Invalid voicemail notification payload", { type });
    return;
  }
  // Logs only whether the fields are there, not their values.
  logger.info("Voicemail push received — refreshing related queries", {
    hasCallSid: String(Boolean(callSid)),
    hasDeepLink: String(Boolean(deepLink)),
  });
  refreshRecents();
  refreshVoicemails();
  const { title, source } = await titleFor(number);
  logger.info("Voicemail notification title resolved", { source });
  try {
    await post(ChannelId.Voicemail, title, t`New voicemail`, {
      type,
      number,
      localNotificationSource: LocalNotificationSource.BackendCallNotification,
      ...(callSid && { callSid }),
      ...(deepLink && { deepLink }),
    });
  } catch (error) {
    logger.error("Failed to display voicemail", { error });
  }
}

const GENERAL_CHANNELS: Readonly<Record<string, ChannelId>> = {
  [NotificationType.Support]: ChannelId.Support,
  [NotificationType.Communication]: ChannelId.Communication,
};

export async function handleGeneralReceived(data: NotificationData): Promise<void> {
  // Defaults apply to undefined alone, so a title of "" stays empty. The type is posted as it
  // came: "news" goes to the general channel but remains "news" in the data.
  const { type = NotificationType.General, title = "Mavu", body = "", deepLink } = data;
  try {
    await post(GENERAL_CHANNELS[type] ?? ChannelId.General, title, body, { type, deepLink });
  } catch (error) {
    logger.error("Failed to display general notification", { type, error });
  }
}
