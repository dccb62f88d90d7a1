import { exposeControls, HAS_PHONE_CONTROLS } from "../phone";
import { createListeners } from "../subscription";
import type {
  AppsFlyerConversionData,
  AppsFlyerDeepLinkEvent,
  AppsFlyerEvents,
  MavuNativeAnalytics,
} from "./contract";
import { SDK_IDS } from "./sdk-ids";

interface SdkCall {
  method: string;
  args: unknown[];
}

declare module "../phone" {
  interface PhoneControls {
    /** No SDK runs here: what the app would have told them is recorded, and what they would tell it is played. */
    nativeAnalytics: {
      calls(method?: keyof MavuNativeAnalytics): readonly SdkCall[];
      clear(): void;
      /** The user follows a marketing link. */
      followLink(link: Partial<AppsFlyerDeepLinkEvent>): void;
      /** The attribution service tells how the app came to be installed. */
      attributeInstall(conversion: Partial<AppsFlyerConversionData>): void;
    };
  }
}

const MAX_CALLS = 500;

/** What the SDKs report before anyone asks for it is kept until delivery is switched on. */
function createDelivery<Event>() {
  const listeners = createListeners<Event>();
  const waiting: Event[] = [];
  let active = false;
  return {
    add: listeners.add,
    send(event: Event) {
      if (active) listeners.emit(event);
      else waiting.push(event);
    },
    setActive(on: boolean) {
      active = on;
      if (on) for (const event of waiting.splice(0)) listeners.emit(event);
    },
  };
}

export function createNativeAnalytics(): MavuNativeAnalytics {
  const calls: SdkCall[] = [];
  const links = createDelivery<AppsFlyerDeepLinkEvent>();
  const conversions = createDelivery<AppsFlyerConversionData>();

  const answering =
    <Answer>(method: keyof MavuNativeAnalytics, answer: Answer) =>
    async (...args: unknown[]): Promise<Answer> => {
      if (HAS_PHONE_CONTROLS) {
        calls.push({ method, args });
        if (calls.length > MAX_CALLS) calls.shift();
      }
      return answer;
    };
  const recorded = (method: keyof MavuNativeAnalytics) => answering(method, undefined);

  if (HAS_PHONE_CONTROLS)
    exposeControls("nativeAnalytics", {
      calls: (method) => calls.filter((call) => !method || call.method === method),
      clear: () => void calls.splice(0),
      followLink: (link) =>
        links.send({
          deepLinkStatus: "FOUND",
          isDeferred: false,
          deepLinkValue: "",
          subValues: {},
          link: null,
          attribution: {},
          ...link,
        }),
      attributeInstall: (conversion) =>
        conversions.send({ isFirstLaunch: true, status: "Organic", data: {}, ...conversion }),
    });

  return {
    setAppsFlyerConsent: recorded("setAppsFlyerConsent"),
    setAppsFlyerCustomerUserId: recorded("setAppsFlyerCustomerUserId"),
    setAppsFlyerDebugLoggingEnabled: recorded("setAppsFlyerDebugLoggingEnabled"),
    logAppsFlyerEvent: recorded("logAppsFlyerEvent"),
    logAppsFlyerDebugPurchaseEvent: recorded("logAppsFlyerDebugPurchaseEvent"),
    getAppsFlyerUid: answering("getAppsFlyerUid", SDK_IDS.appsFlyerUid),
    sendAppsFlyerPushPayload: recorded("sendAppsFlyerPushPayload"),
    setFirebaseUserId: recorded("setFirebaseUserId"),
    setFirebaseUserProperty: recorded("setFirebaseUserProperty"),
    logFirebaseEvent: recorded("logFirebaseEvent"),
    getFirebaseAppInstanceId: answering("getFirebaseAppInstanceId", SDK_IDS.firebaseAppInstanceId),
    getFirebaseSessionId: answering("getFirebaseSessionId", SDK_IDS.firebaseSessionId),
    resetFirebaseAnalyticsData: recorded("resetFirebaseAnalyticsData"),
    initiateFirebaseOnDeviceConversionMeasurementWithEmail: recorded(
      "initiateFirebaseOnDeviceConversionMeasurementWithEmail",
    ),
    initiateFirebaseOnDeviceConversionMeasurementWithPhoneNumber: recorded(
      "initiateFirebaseOnDeviceConversionMeasurementWithPhoneNumber",
    ),
    setFacebookDebugLoggingEnabled: recorded("setFacebookDebugLoggingEnabled"),
    setFacebookUserData: recorded("setFacebookUserData"),
    logFacebookEvent: recorded("logFacebookEvent"),
    logFacebookPurchase: recorded("logFacebookPurchase"),
    addListener: <Name extends keyof AppsFlyerEvents>(
      event: Name,
      handler: (event: AppsFlyerEvents[Name]) => void,
    ) =>
      event === "onAppsFlyerDeepLink"
        ? links.add(handler as (event: AppsFlyerDeepLinkEvent) => void)
        : conversions.add(handler as (event: AppsFlyerConversionData) => void),
    setAppsFlyerDeepLinkListenerActive: links.setActive,
    setAppsFlyerConversionDataListenerActive: conversions.setActive,
  };
}
