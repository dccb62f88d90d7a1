import { exposeControls, HAS_PHONE_CONTROLS } from "../phone";
import { setServiceTokenSource } from "../rtc/service-token";
import type { LaunchArgs, MavuAppBridge } from "./contract";

declare global {
  /** Set before the page loads, as a phone's launcher hands arguments to a new process. */
  var __launchArgs: LaunchArgs | undefined;
}

declare module "../phone" {
  interface PhoneControls {
    appBridge: {
      hasAuthToken(): boolean;
      badgeCount(): number;
      /** A support-chat push reaches the phone while the app isn't looking. */
      deliverSupportPush(key: string): void;
    };
  }
}

export function createAppBridge(): MavuAppBridge {
  let authToken: string | null = null;
  let badgeCount = 0;
  const deliveredAt = new Map<string, number>();

  if (HAS_PHONE_CONTROLS)
    exposeControls("appBridge", {
      hasAuthToken: () => authToken !== null,
      badgeCount: () => badgeCount,
      deliverSupportPush: (key) => {
        badgeCount++;
        deliveredAt.set(key, Date.now());
      },
    });

  return {
    setAuthToken: (token) => {
      authToken = token;
      if (token === null) setServiceTokenSource(null);
    },
    setAuthTokenSource: setServiceTokenSource,
    resetNotificationBadgeCount: () => {
      badgeCount = 0;
    },
    wasSupportPushDelivered: (key, window) =>
      Date.now() - (deliveredAt.get(key) ?? Number.NEGATIVE_INFINITY) <= window * 1000,
    clearSupportPushDelivered: (key) => void deliveredAt.delete(key),
    getLaunchArgs: () => (HAS_PHONE_CONTROLS ? globalThis.__launchArgs : undefined) ?? {},
  };
}
