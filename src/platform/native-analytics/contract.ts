import type { Subscription } from "../subscription";

export interface AppsFlyerDeepLinkEvent {
  /** "FOUND" when a link was resolved. */
  deepLinkStatus: string;
  /** The link was clicked before the app was installed. */
  isDeferred: boolean;
  deepLinkValue: string;
  /** By "deep_link_sub1" to "deep_link_sub10"; only those the link carries. */
  subValues: Record<string, string>;
  link: string | null;
  attribution: Record<string, string | null>;
}

export interface AppsFlyerConversionData {
  isFirstLaunch: boolean;
  status: string;
  data: Record<string, string>;
}

export interface AppsFlyerConsentSettings {
  isUserSubjectToGdpr: boolean;
  hasConsentForDataUsage: boolean;
  hasConsentForAdsPersonalization: boolean;
  hasConsentForAdStorage: boolean;
}

export interface FacebookUserData {
  externalId: string;
  email?: string;
  /** Digits alone. */
  phone?: string;
}

export interface AppsFlyerEvents {
  onAppsFlyerDeepLink: AppsFlyerDeepLinkEvent;
  onAppsFlyerConversionData: AppsFlyerConversionData;
}

/** The phone's way to the attribution and advertising SDKs; it starts them by itself. */
export interface MavuNativeAnalytics {
  setAppsFlyerConsent(settings: AppsFlyerConsentSettings): Promise<void>;
  setAppsFlyerCustomerUserId(id: string | null): Promise<void>;
  setAppsFlyerDebugLoggingEnabled(enabled: boolean): Promise<void>;
  logAppsFlyerEvent(name: string, values: Record<string, string | number | boolean>): Promise<void>;
  logAppsFlyerDebugPurchaseEvent(amount: number): Promise<void>;
  /** May be empty. */
  getAppsFlyerUid(): Promise<string>;
  sendAppsFlyerPushPayload(data: Record<string, unknown>): void | Promise<void>;
  setFirebaseUserId(id: string | null): Promise<void>;
  setFirebaseUserProperty(name: string, value: string): Promise<void>;
  logFirebaseEvent(name: string, parameters: Record<string, string | number>): Promise<void>;
  /** May be empty. */
  getFirebaseAppInstanceId(): Promise<string>;
  getFirebaseSessionId(): Promise<string | null>;
  resetFirebaseAnalyticsData(): Promise<void>;
  initiateFirebaseOnDeviceConversionMeasurementWithEmail(email: string): Promise<unknown>;
  initiateFirebaseOnDeviceConversionMeasurementWithPhoneNumber(phoneNumber: string): Promise<unknown>;
  setFacebookDebugLoggingEnabled(enabled: boolean): Promise<void>;
  setFacebookUserData(data: FacebookUserData | null): Promise<void>;
  logFacebookEvent(
    name: string,
    parameters: Record<string, string | number>,
    valueToSum?: unknown,
  ): Promise<void>;
  logFacebookPurchase(amount: unknown, currency: unknown, parameters: unknown): Promise<unknown>;
  addListener<Name extends keyof AppsFlyerEvents>(
    event: Name,
    handler: (event: AppsFlyerEvents[Name]) => void,
  ): Subscription;
  setAppsFlyerDeepLinkListenerActive(active: boolean): unknown;
  setAppsFlyerConversionDataListenerActive(active: boolean): unknown;
}
