import { type Href, router } from "expo-router";

export { errorToString } from "./error-to-string";

const WEBSITE = process.env.EXPO_PUBLIC_WEBSITE_URL || "https://mavu.example";
const HELP_CENTER = process.env.EXPO_PUBLIC_HELP_CENTER_URL || "https://help.mavu.example";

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

const navigate = (pathname: string, params?: Record<string, string>) =>
  router.navigate({ pathname, params } as Href);

export function openWebView(url: string, { title = "" }: { title?: string } = {}): void {
  navigate("/webview", { url, title });
}

export function openSupportHome(): void {
  navigate("/support");
}

export function openSupportNewMessage(text?: string): void {
  navigate("/support", { mode: "new", ...(text && { text }) });
}

export function openSupportStartConversation(text: string): void {
  navigate("/support", { mode: "startConversation", text });
}

export function openSupportConversation(id: string): void {
  navigate("/support", { mode: "conversation", id });
}
