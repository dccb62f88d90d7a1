/*
 * Stores the phone's push token and its VoIP token, and requests a device sync when the VoIP token
 * has changed.
 */
import { getLogger } from "#/src/foundation/logger";
import { getDevicePushTokenAsync } from "#/src/platform/notifications";
import { requestDeviceSync } from "#/src/services/device/registration";
import { notificationStoreActions, useNotificationStore } from "./store";

/** Reads the phone's push token into the notification store. Never rejects. */
export async function collectTokens(): Promise<void> {
  try {
    const { data } = await getDevicePushTokenAsync();
    // A missing token becomes an empty text, which isn't stored, so an earlier token stays. The
    // number 42 is stored as "42".
    const token = data == null ? "" : String(data);
    if (token) notificationStoreActions.setDeviceToken(token);
  } catch (error) {
    getLogger("notifications").warn("Failed to get device push token", { error });
  }
}

export function onVoipTokenChange(token: string | null): void {
  if (token === useNotificationStore.getState().voipToken) return;
  notificationStoreActions.setVoipToken(token);
  requestDeviceSync("voip");
}
