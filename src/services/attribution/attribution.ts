import type { AnalyticsClient } from "#/src/analytics/client";
import { analyticsLogger } from "#/src/analytics/logger";
import { mapGcdToOneLinkUrl, mapOneLinkToCanonical } from "#/src/analytics/marketing-links";
import {
  type AppsFlyerConversionData,
  type AppsFlyerDeepLinkEvent,
  setAppsFlyerCustomerUserId,
  subscribeAppsFlyerConversionData,
  subscribeAppsFlyerDeepLink,
} from "#/src/analytics/native-bridge";
import { syncAppsFlyerConsent } from "#/src/analytics/plugins/appsflyer";
import { onboardingAttributionActions } from "#/src/analytics/registration";
import { getPersistedAnalyticsUserId } from "#/src/analytics/storage";
import { dispatch } from "../deep-links/dispatch";
import { usePermissionsStore } from "../permissions";

/** The attribution service may tell of the same deferred link twice; one of them opens. */
let deferredLinkOpened = false;
let wired = false;

const warnOf = (message: string) => (error: unknown) => analyticsLogger.warn(message, { error });

/** Called once, with the app's one client. */
export function initializeAppsFlyer(client: AnalyticsClient): void {
  if (!wired) {
    wired = true;
    wireAppsFlyerDeepLinks(client);
    resendConsentWhenTrackingChanges();
  }
  syncAppsFlyerConsent().catch(warnOf("AppsFlyer consent sync failed: initial_sync"));
  const userId = getPersistedAnalyticsUserId();
  if (userId) setAppsFlyerCustomerUserId(userId).catch(warnOf("AppsFlyer customer user id sync failed"));
}

function resendConsentWhenTrackingChanges(): void {
  let known = usePermissionsStore.getState().statuses.att;
  usePermissionsStore.subscribe(({ statuses }) => {
    if (statuses.att === known) return;
    known = statuses.att;
    syncAppsFlyerConsent().catch(warnOf("AppsFlyer consent sync failed"));
  });
}

function wireAppsFlyerDeepLinks(client: AnalyticsClient): () => void {
  const unsubscribeLinks = subscribeAppsFlyerDeepLink(openLink);
  const unsubscribeConversions = subscribeAppsFlyerConversionData((payload) =>
    reportConversion(client, payload),
  );
  return () => {
    unsubscribeLinks();
    unsubscribeConversions();
  };
}

function openLink(event: AppsFlyerDeepLinkEvent): void {
  const link = mapOneLinkToCanonical(event);
  if (!link) return;
  if (event.isDeferred) {
    if (deferredLinkOpened) return;
    deferredLinkOpened = true;
  }
  dispatch(link.url, { source: "appsflyer-udl" });
}

function reportConversion(client: AnalyticsClient, payload: AppsFlyerConversionData): void {
  const { isFirstLaunch, status, data } = payload;
  const paid = isPaidInstall(payload);
  if (!isFirstLaunch && !paid) return;
  recordAppsFlyerOnboardingAttribution(payload);
  void client.track("appsflyer_attribution_received", {
    af_status: paid ? "Non-organic" : status,
    media_source: data.media_source ?? null,
    campaign: data.campaign ?? null,
    is_first_launch: isFirstLaunch,
  });
  if (deferredLinkOpened || !paid || !isFirstLaunch) return;
  const url = mapGcdToOneLinkUrl(data);
  if (!url) return;
  deferredLinkOpened = true;
  dispatch(url, { source: "appsflyer-gcd" });
}

const isPaidInstall = ({ status, data }: AppsFlyerConversionData) =>
  (data.af_status ?? status).trim().toLowerCase() === "non-organic";

function recordAppsFlyerOnboardingAttribution(payload: AppsFlyerConversionData): boolean {
  if (!isPaidInstall(payload)) return false;
  const { campaign, af_channel, media_source } = payload.data;
  onboardingAttributionActions.setAttributionType("sourced");
  onboardingAttributionActions.setAttributionName(campaign ?? "");
  onboardingAttributionActions.setAttributionMedium(af_channel ?? "Paid");
  onboardingAttributionActions.setAttributionSource(media_source ?? "appsflyer");
  return true;
}
