/*
 * Prepares the phone when the component mounts and follows push tokens and the app's state until
 * it unmounts. While a user is signed in, arriving notifications go through handleReceived, which
 * drops support pushes, refreshes the call lists where needed and hands the rest to
 * routeNotification. A tap comes in as the last notification response: it is attributed right
 * away, but dispatched and cleared only once a user is signed in. The newest token is kept in the
 * notification store.
 */
import { useEffect, useEffectEvent, useRef } from "react";
import { sendAppsFlyerPushPayload } from "#/src/analytics/native-bridge";
import { IS_E2E } from "#/src/foundation/environment";
import { getLogger } from "#/src/foundation/logger";
import { MavuAppBridge } from "#/src/platform/app-bridge";
import { appState } from "#/src/platform/app-state";
import {
  addNotificationReceivedListener,
  addPushTokenListener,
  clearLastNotificationResponse,
  type ReceivedNotification,
  useLastNotificationResponse,
} from "#/src/platform/notifications";
import { NotificationBannerHost } from "#/src/platform/notifications/banner-host";
import { useSession } from "#/src/services/auth/session";
import { requestDeviceSync } from "#/src/services/device/registration";
import { permissionsActions } from "#/src/services/permissions";
import { setupNotificationChannels } from "./channels";
import { dismissIncomingCalls, prepareForIncomingCalls } from "./incoming-calls";
import { isAndroidBackendCallNotification, refreshRecents, refreshVoicemails } from "./local-display";
import { asObject, getNotificationData, getNotificationType, isShownByPhone } from "./payload";
import { collectTokens } from "./push-tokens";
import { routeNotification } from "./route-notification";
import { clearNotificationBadge, notificationStoreActions, useNotificationStore } from "./store";
import { getIntercomDeliveredReplyKeys, isIntercomPush, labelOf } from "./support-push";
import { dispatchNotificationTap } from "./taps";
import { LocalNotificationSource, type NotificationData, NotificationType } from "./types";

const logger = getLogger("notifications");

/**
 * The steps run one after another, and the first two catch their own failures so that the later
 * ones still run. Channels and tokens share one try: if the channels fail, no tokens are collected
 * in this run.
 */
async function prepareDevice(): Promise<void> {
  await prepareForIncomingCalls().catch((error) => {
    logger.error("Calls will not ring while the app is away", { error });
  });
  if (!IS_E2E) {
    await permissionsActions.request("notifications").catch((error) => {
      logger.warn("Notification permission request during setup failed", { error });
    });
  }
  try {
    await setupNotificationChannels();
    await collectTokens();
    logger.info("OS setup complete");
  } catch (error) {
    logger.error("OS setup failed", { error });
  }
}

/** This push isn't shown, so the support feature has to announce its reply. It skips replies kept as delivered. */
function forgetDeliveredReplies(notification: ReceivedNotification): void {
  // Each key has its own try, so one failure doesn't keep the others from being cleared.
  for (const key of getIntercomDeliveredReplyKeys(notification)) {
    try {
      MavuAppBridge.clearSupportPushDelivered(key);
    } catch (error) {
      logger.warn("Delivered support push not cleared", { error });
    }
  }
}

/**
 * Runs for pushes that arrive while the app runs and also for notifications the app has posted
 * itself, which is why it has to tell them apart by their source.
 */
function handleReceived(notification: ReceivedNotification): void {
  const { title, body } = notification.request.content;
  const isStandardPush = isShownByPhone(notification);
  logger.info("Foreground notification received", {
    type: labelOf(notification),
    isStandardPush: String(isStandardPush),
    hasTitle: String(Boolean(title)),
    hasBody: String(Boolean(body)),
  });
  // Returns before routing, so that the app doesn't post a support push.
  if (isIntercomPush(notification)) {
    logger.info("Foreground notification suppressed", { type: "intercom" });
    forgetDeliveredReplies(notification);
    return;
  }
  const source = getNotificationData(notification)?.localNotificationSource;
  const isOwnDisplay = source === LocalNotificationSource.BackendCallNotification;
  // For a push that the app shows itself, its handler refreshes the lists.
  if (isStandardPush && !isOwnDisplay && !isAndroidBackendCallNotification(notification)) {
    // A voicemail refreshes both lists, a missed call only the recent calls.
    const type = getNotificationType(notification);
    if (type === NotificationType.MissedCall || type === NotificationType.Voicemail) refreshRecents();
    if (type === NotificationType.Voicemail) refreshVoicemails();
  }
  routeNotification(notification);
}

/**
 * Catches everything, since the effect below doesn't wait for it and could not handle a rejection.
 */
async function attributeTap(data: NotificationData): Promise<void> {
  try {
    await sendAppsFlyerPushPayload(data);
  } catch (error) {
    logger.warn("Tapped notification not attributed", { error });
  }
}

/** Prepares the phone for notifications, and handles those that arrive and those that are tapped. */
export function NotificationManager() {
  const { isAuthenticated } = useSession();
  const response = useLastNotificationResponse();
  // Id of the last tap that was attributed. A ref keeps it across renders without causing one.
  const attributedId = useRef<string>(undefined);

  // As an effect event it reads the current isAuthenticated, although the listener that calls it
  // is added just once, on mount.
  const handleToken = useEffectEvent((token: string) => {
    if (token === useNotificationStore.getState().deviceToken) return;
    notificationStoreActions.setDeviceToken(token);
    // Without a session the token is only stored.
    if (isAuthenticated) requestDeviceSync("token_change");
  });

  useEffect(() => {
    void prepareDevice();
    void dismissIncomingCalls();
    const tokens = addPushTokenListener(({ data }) => handleToken(String(data)));
    const states = appState.onChange((state) => {
      if (state !== "active") return;
      void clearNotificationBadge();
      void dismissIncomingCalls();
    });
    return () => {
      tokens.remove();
      states.remove();
    };
  }, []);

  useEffect(() => {
    // The listener exists only during a session; signing out runs the cleanup and removes it.
    if (!isAuthenticated) return;
    const subscription = addNotificationReceivedListener(handleReceived);
    return () => subscription.remove();
  }, [isAuthenticated]);

  useEffect(() => {
    if (!response) return;
    const { identifier, content } = response.notification.request;
    // The effect runs again with the same response when the user signs in, so the id is compared
    // to attribute each tap once.
    if (identifier !== attributedId.current) {
      attributedId.current = identifier;
      void attributeTap(asObject(content.data) ?? {});
    }
    // The tap waits until the user has signed in.
    if (!isAuthenticated) return;
    dispatchNotificationTap(response);
    // Once cleared, the tap isn't dispatched again when the session changes or the component
    // mounts anew.
    clearLastNotificationResponse();
  }, [response, isAuthenticated]);

  return <NotificationBannerHost />;
}
