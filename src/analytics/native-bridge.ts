/*
 * Hands analytics calls to the native AppsFlyer, Firebase and Facebook functions behind
 * `MavuNativeAnalytics`. The plain wrappers pass their arguments on unchanged and return what the
 * native call returns, while a push payload is filtered through `withoutPrivateData` first.
 * Subscriptions are made by `createSubscriber`, which counts the handlers of one event and tells
 * the native side when the first arrives and the last leaves. The `measure…` functions at the end
 * have empty bodies and can be called freely.
 */
import {
  type AppsFlyerConsentSettings,
  type AppsFlyerConversionData,
  type AppsFlyerDeepLinkEvent,
  type AppsFlyerEvents,
  type FacebookUserData,
  MavuNativeAnalytics,
} from "#/src/platform/native-analytics";
import { withoutPrivateData } from "./private-data";

/**
 * Passed on so that modules using the bridge can take these types from here instead of from the
 * platform layer.
 */
export type { AppsFlyerConsentSettings, AppsFlyerConversionData, AppsFlyerDeepLinkEvent, FacebookUserData };

export const setAppsFlyerConsent = (settings: AppsFlyerConsentSettings) =>
  MavuNativeAnalytics.setAppsFlyerConsent(settings);
export const setAppsFlyerCustomerUserId = (id: string | null) =>
  MavuNativeAnalytics.setAppsFlyerCustomerUserId(id);
export const setAppsFlyerDebugLoggingEnabled = (enabled: boolean) =>
  MavuNativeAnalytics.setAppsFlyerDebugLoggingEnabled(enabled);
export const logAppsFlyerEvent = (name: string, values: Record<string, string | number | boolean>) =>
  MavuNativeAnalytics.logAppsFlyerEvent(name, values);
export const logAppsFlyerDebugPurchaseEvent = (amount = 1) =>
  MavuNativeAnalytics.logAppsFlyerDebugPurchaseEvent(amount);
export const getAppsFlyerUid = () => MavuNativeAnalytics.getAppsFlyerUid();

/** Tells which campaign a tapped notification belongs to; who called stays on the phone. */
export const sendAppsFlyerPushPayload = (data: Record<string, unknown>) =>
  MavuNativeAnalytics.sendAppsFlyerPushPayload(withoutPrivateData(data));

export const setFirebaseUserId = (id: string | null) => MavuNativeAnalytics.setFirebaseUserId(id);
export const setFirebaseUserProperty = (name: string, value: string) =>
  MavuNativeAnalytics.setFirebaseUserProperty(name, value);
export const logFirebaseEvent = (name: string, parameters: Record<string, string | number>) =>
  MavuNativeAnalytics.logFirebaseEvent(name, parameters);
export const getFirebaseAppInstanceId = () => MavuNativeAnalytics.getFirebaseAppInstanceId();
export const getFirebaseSessionId = () => MavuNativeAnalytics.getFirebaseSessionId();
export const resetFirebaseAnalyticsData = () => MavuNativeAnalytics.resetFirebaseAnalyticsData();
export const initiateFirebaseOnDeviceConversionMeasurementWithEmail = (email: string) =>
  MavuNativeAnalytics.initiateFirebaseOnDeviceConversionMeasurementWithEmail(email);
export const initiateFirebaseOnDeviceConversionMeasurementWithPhoneNumber = (phoneNumber: string) =>
  MavuNativeAnalytics.initiateFirebaseOnDeviceConversionMeasurementWithPhoneNumber(phoneNumber);

export const setFacebookDebugLoggingEnabled = (enabled: boolean) =>
  MavuNativeAnalytics.setFacebookDebugLoggingEnabled(enabled);
export const setFacebookUserData = (data: FacebookUserData | null) =>
  MavuNativeAnalytics.setFacebookUserData(data);
export const logFacebookEvent = (
  name: string,
  parameters: Record<string, string | number>,
  valueToSum?: unknown,
) => MavuNativeAnalytics.logFacebookEvent(name, parameters, valueToSum);
export const logFacebookPurchase = (amount: unknown, currency: unknown, parameters: unknown) =>
  MavuNativeAnalytics.logFacebookPurchase(amount, currency, parameters);

/** The phone delivers an event only while somebody listens for it. */
function createSubscriber<Name extends keyof AppsFlyerEvents>(
  event: Name,
  setActive: (on: boolean) => unknown,
) {
  // Shared by all subscriptions made through the returned function, so each call of
  // `createSubscriber` keeps one count for its event. With two handlers it goes 0, 1, 2, and back
  // to 0 when both have left.
  let listening = 0;
  return (handler: (event: AppsFlyerEvents[Name]) => void): (() => void) => {
    // The handler is attached before the native side is switched on, so an event sent in answer to
    // `setActive(true)` already finds its listener.
    const subscription = MavuNativeAnalytics.addListener(event, handler);
    listening += 1;
    // Only the step from 0 to 1 switches delivery on; a second or third handler joins a stream
    // that is already running.
    if (listening === 1) setActive(true);
    // Belongs to this one subscription, unlike `listening`. It makes the returned function
    // harmless to call again: without it a repeated call would lower the count on behalf of
    // another handler.
    let subscribed = true;
    return () => {
      if (!subscribed) return;
      subscribed = false;
      subscription.remove();
      listening -= 1;
      // Reached when the last handler has gone. A later subscription starts from 0 again and so
      // switches delivery back on.
      if (listening === 0) setActive(false);
    };
  };
}

/**
 * Deep links and conversion data each get their own count and their own switch, so ending all
 * subscriptions to one leaves the other running.
 */
export const subscribeAppsFlyerDeepLink = createSubscriber("onAppsFlyerDeepLink", (active) =>
  MavuNativeAnalytics.setAppsFlyerDeepLinkListenerActive(active),
);
export const subscribeAppsFlyerConversionData = createSubscriber("onAppsFlyerConversionData", (active) =>
  MavuNativeAnalytics.setAppsFlyerConversionDataListenerActive(active),
);

// Android can't measure conversions on the device, so these calls do nothing here.
export function measureFirebaseOnDeviceConversionWithEmail(_email: string): void {}
export function measureFirebaseOnDeviceConversionWithPhoneNumber(_phoneNumber: string): void {}
export function measureFirebaseOnDeviceConversionForAppVersion(_user: {
  userId: string;
  email?: string | null;
  phoneNumber?: string | null;
}): void {}
