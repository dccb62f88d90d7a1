/*
 * Schedules and cancels one local reminder for users who leave the app during onboarding. Both
 * functions use the same fixed identifier, so no handle has to be kept between the calls.
 */
import { t } from "@lingui/core/macro";
import { getLogger } from "#/src/foundation/logger";
import {
  cancelScheduledNotificationAsync,
  getPermissionsAsync,
  scheduleNotificationAsync,
} from "#/src/platform/notifications";
import { ChannelId } from "./channels";
import { NotificationType } from "./types";

/**
 * Scheduling again under this identifier replaces the pending reminder, so leaving twice gives one
 * notification, timed from the last call.
 */
const ONBOARDING_ABANDONMENT_NOTIFICATION_ID = "onboarding-abandonment";
const ONBOARDING_ABANDONMENT_DELAY_S = 12;

const logger = getLogger("notifications");

/** Calls a user back who has left the app in the middle of an onboarding screen. Never rejects. */
export async function scheduleOnboardingAbandonment(screen: string): Promise<void> {
  try {
    const { granted } = await getPermissionsAsync();
    // Only checks the permission and doesn't ask for it; without it the call ends quietly.
    if (!granted) return;
    await scheduleNotificationAsync({
      identifier: ONBOARDING_ABANDONMENT_NOTIFICATION_ID,
      content: {
        title: t`Come back and finish setting up`,
        body: t`It only takes a minute to complete your profile`,
        data: { type: NotificationType.OnboardingAbandonment, screen },
        sound: true,
      },
      trigger: { channelId: ChannelId.Reminders, seconds: ONBOARDING_ABANDONMENT_DELAY_S },
    });
    logger.info("Scheduled onboarding abandonment", { screen });
  } catch (error) {
    logger.error("Failed to schedule onboarding abandonment", { error });
  }
}

export async function cancelOnboardingAbandonment(): Promise<void> {
  // A failure is ignored, so callers can cancel without knowing whether a reminder is pending.
  await cancelScheduledNotificationAsync(ONBOARDING_ABANDONMENT_NOTIFICATION_ID).catch(() => {});
}
