import { router } from "expo-router";
import { linking } from "#/src/platform/linking";
import { SERVICE_URL } from "#/src/platform/service-address";
import { APP_ENV } from "./environment";
import { parseDeepLink, resolveRoute } from "./links/routes";

/** While the app is developed, the local service has these pages, too. */
const pagesAt = (setting: string | undefined, address: string, localPath: string) =>
  setting || (APP_ENV === "development" ? SERVICE_URL + localPath : address);

const WEBSITE = pagesAt(process.env.EXPO_PUBLIC_WEBSITE_URL, "https://mavu.example", "/website");
const HELP_CENTER = pagesAt(process.env.EXPO_PUBLIC_HELP_CENTER_URL, "https://help.mavu.example", "/help");

/** The only pages that the web view shows; it compares addresses as exact texts. */
export const EXTERNAL_URLS = {
  termsOfService: `${WEBSITE}/terms`,
  privacyPolicy: `${WEBSITE}/privacy`,
  faq: HELP_CENTER,
  helpCenter: HELP_CENTER,
  quendoBecomingMavu: `${WEBSITE}/blog/quendo-is-becoming-mavu`,
  addressHelp: `${HELP_CENTER}/articles/why-we-need-your-address`,
  personalInformationCompliance: `${HELP_CENTER}/articles/why-we-need-personal-information`,
  serviceTypeDifference: `${HELP_CENTER}/articles/ip-cts-and-ip-relay`,
  ipRelayHelp: `${HELP_CENTER}/articles/what-is-ip-relay`,
} as const;

const openSupport = (params?: Record<string, string>) => router.navigate({ pathname: "/support", params });

export function openWebView(url: string, { title = "" }: { title?: string } = {}): void {
  router.navigate({ pathname: "/webview", params: { url, title } });
}

export function openSupportHome(): void {
  openSupport();
}

export function openSupportNewMessage(text?: string): void {
  openSupport({ mode: "new", ...(text && { text }) });
}

export function openSupportStartConversation(text: string): void {
  openSupport({ mode: "startConversation", text });
}

export function openSupportConversation(id: string): void {
  openSupport({ mode: "conversation", id });
}

/** Links that a page shown in the app may open in other apps. */
const OPENED_ELSEWHERE = /^(https?:\/\/|mailto:|tel:|sms:)/i;

/** A link to the website can lead back into the app. A page must not start a call that way. */
function startsCall(url: string): boolean {
  const link = /^https?:/i.test(url) && new URL(url).host === new URL(WEBSITE).host && parseDeepLink(url);
  return Boolean(link && resolveRoute(link)?.route.action);
}

/** Lets the phone open a link from a page shown in the app. Other kinds of links, also the app's own, are ignored. */
export function openOutside(url: string): void {
  if (OPENED_ELSEWHERE.test(url) && !startsCall(url)) linking.openURL(url).catch(() => {});
}
