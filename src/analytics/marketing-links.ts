import { APP_ENV, type AppEnv } from "#/src/foundation/environment";
import type { AppsFlyerConversionData, AppsFlyerDeepLinkEvent } from "./native-bridge";

const SCHEMES: Record<AppEnv, string> = {
  development: "mavu-dev",
  staging: "mavu-staging",
  preview: "mavu-preview",
  production: "mavu",
};
const SCHEME = SCHEMES[APP_ENV];

const SCREENS = new Set(["recents", "live-transcribe", "signin", "signup"]);

/** The app's own link for what a marketing link names, or null when it names nothing the app can open. */
export function mapOneLinkToCanonical(event: AppsFlyerDeepLinkEvent): { url: string } | null {
  if (event.deepLinkStatus !== "FOUND") return null;
  const { deepLinkValue, subValues, attribution, link } = event;
  if (deepLinkValue === "voicemail") {
    const id = subValues.deep_link_sub1;
    return id ? { url: `${SCHEME}://voicemail/${encodeURIComponent(id)}` } : null;
  }
  if (SCREENS.has(deepLinkValue)) return { url: `${SCHEME}://${deepLinkValue}` };
  if (attribution.af_dp && !isBareRootLink(attribution.af_dp)) return { url: attribution.af_dp };
  return link ? mapClickedLink(link) : null;
}

/** A link that says nothing beyond "open the app". */
function isBareRootLink(link: string): boolean {
  const url = parseUrl(link);
  return url?.protocol === `${SCHEME}:` && !url.host && !url.pathname;
}

function parseUrl(link: string): URL | null {
  try {
    return new URL(link);
  } catch {
    return null;
  }
}

function mapClickedLink(link: string): { url: string } | null {
  const url = parseUrl(link);
  if (!url) return { url: link };
  const parameters = Object.fromEntries(url.searchParams);
  if (!parameters.deep_link_value) return null;
  return mapOneLinkToCanonical({
    deepLinkStatus: "FOUND",
    isDeferred: false,
    deepLinkValue: parameters.deep_link_value,
    subValues: subValuesOf(parameters),
    link: null,
    attribution: {},
  });
}

const subValuesOf = (parameters: Record<string, string>) =>
  Object.fromEntries(
    Object.entries(parameters).filter(([key, value]) => key.startsWith("deep_link_sub") && value),
  );

/** The link that a new user had clicked before installing the app. */
export function mapGcdToOneLinkUrl(data: AppsFlyerConversionData["data"]): string | null {
  if (!data.deep_link_value) return null;
  const mapped = mapOneLinkToCanonical({
    deepLinkStatus: "FOUND",
    isDeferred: true,
    deepLinkValue: data.deep_link_value,
    subValues: subValuesOf(data),
    link: data.link ?? null,
    attribution: data,
  });
  return mapped?.url ?? null;
}
