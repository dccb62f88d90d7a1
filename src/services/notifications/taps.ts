/*
 * Turns a tap on a notification into tracking, refreshed lists and a screen. A support push with a
 * conversation id opens that conversation and ends there. Any other tap first refreshes the lists
 * it concerns, then follows its link, the screen of its type or, for a missing permission, the
 * system settings.
 */
import { openSupportConversation } from "#/src/foundation/external-links";
import { describeLink, parseDeepLink } from "#/src/foundation/links/routes";
import { getLogger } from "#/src/foundation/logger";
import { linking } from "#/src/platform/linking";
import type { NotificationResponse } from "#/src/platform/notifications";
import { dispatch } from "#/src/services/deep-links/dispatch";
import { supportActions } from "#/src/services/support/support-store";
import { refreshRecents, refreshVoicemails } from "./local-display";
import { trackNotificationOpened } from "./open-tracking";
import { getNotificationData, getNotificationType } from "./payload";
import { getIntercomTapConversationId } from "./support-push";
import { NotificationType } from "./types";

const logger = getLogger("notifications");

/** The screens for notifications without a link, by type. */
const TYPE_ROUTES: Readonly<Record<string, string>> = {
  [NotificationType.MissedCall]: "/recents",
  [NotificationType.Voicemail]: "/voicemail",
};

/** Opens what a tapped notification is about. */
export function dispatchNotificationTap(response: NotificationResponse): void {
  // Comes before every early return, so that those taps are tracked too.
  trackNotificationOpened(response);

  const conversationId = getIntercomTapConversationId(response);
  // A support push without a usable id goes on like any other notification.
  if (conversationId !== null) {
    logger.info("Intercom push tapped", { icm_cid: conversationId });
    // `enterScreen` clears this mark, so it is set before the page opens.
    supportActions.markDeepLinkedConversation(conversationId);
    openSupportConversation(conversationId);
    return;
  }

  const data = getNotificationData(response);
  if (!data) return;
  const type = getNotificationType(response);
  // Senders make mistakes: anything but a text must not reach the router.
  const deepLink = typeof data.deepLink === "string" ? data.deepLink : undefined;
  const path = parseDeepLink(deepLink)?.path;
  const facts = { type, deepLink: describeLink(deepLink) };
  logger.info("Notification tapped", facts);
  if (type === NotificationType.MissedCall || path?.startsWith("/recents")) {
    logger.info("Refreshing recents from notification tap", facts);
    refreshRecents();
  }
  // No `else`: a missed call whose link leads to `/voicemail` refreshes both lists.
  if (type === NotificationType.Voicemail || path?.startsWith("/voicemail")) {
    logger.info("Refreshing voicemails from notification tap", facts);
    refreshVoicemails();
  }

  // A link goes before the type's screen. An empty one counts as none, so `voicemail` then leads
  // to `/voicemail`.
  const link = deepLink || TYPE_ROUTES[type ?? ""];
  if (link) dispatch(link, { source: "notification" });
  else if (type === NotificationType.PermissionMissing) void linking.openSettings();
}
