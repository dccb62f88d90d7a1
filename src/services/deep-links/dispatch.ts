import { type Href, router, useSegments } from "expo-router";
import { useEffect } from "react";
import {
  describeLink,
  parseDeepLink,
  type ResolvedDeepLink,
  resolveRoute,
} from "#/src/foundation/links/routes";
import { getLogger } from "#/src/foundation/logger";
import { linking } from "#/src/platform/linking";
import { useAuthRoutingStore } from "#/src/services/auth/routing";
import { readAuthCookie, readCachedOnboardingCompleted } from "#/src/services/auth/storage";
import { runAction } from "./call-actions";
import { pendingLinkActions, readPendingLink } from "./pending-link";

type DeepLinkSource =
  "cold-start" | "url-event" | "replay" | "appsflyer-udl" | "appsflyer-gcd" | "notification" | "quick-action";

const APPSFLYER_DEDUPE_WINDOW_MS = 2000;
const NAVIGATE_DELAY_MS = 300;
const NAVIGATE_MAX_ATTEMPTS = 3;

const TABS = "/(app)/(tabs)/";
const IN_TAB = /^\/\(app\)\/\(tabs\)\/[^/]+\/./;
const logger = getLogger("deep-links");

let last: { url: string; at: number } | undefined;
/** The parts of the route that the user looks at. */
let shown: readonly string[] = [];

function noteShown(segments: readonly string[]): void {
  shown = segments;
}

const areTabsCovered = () => shown[0] === "(app)" && shown.length > 1 && shown[1] !== "(tabs)";

/** Opens what a link stands for, or keeps the link until somebody is signed in. Never throws. */
export function dispatch(
  rawUrl: string,
  { source, bypassAuthGate = false }: { source: DeepLinkSource; bypassAuthGate?: boolean },
): void {
  if (!bypassAuthGate && isRepeated(rawUrl, source)) {
    logger.debug("[dispatch] deduped", { url: rawUrl, source });
    return;
  }
  last = { url: rawUrl, at: Date.now() };

  const link = parseDeepLink(rawUrl);
  if (!link) {
    logger.debug("[dispatch] ignored", { url: rawUrl, source });
    return;
  }
  const resolved = resolveRoute(link);
  if (!resolved) {
    logger.debug("[dispatch] no route matched", { url: rawUrl, path: link.path, source });
    return;
  }
  const { auth, pattern, action } = resolved.route;
  if (!bypassAuthGate && auth === "required" && !canOpenAppRoutes()) {
    logger.info("[dispatch] deferred (session not eligible to open app routes)", { path: pattern, source });
    pendingLinkActions.capture(rawUrl);
    return;
  }
  if (!action) navigate(resolved, rawUrl, source);
  else if (!runAction(resolved, logger))
    logger.warn("[dispatch] action route was not handled", { pattern, source });
}

/** The attribution service reports a link that the system has delivered already. */
const isRepeated = (url: string, source: DeepLinkSource) =>
  source.startsWith("appsflyer") && last?.url === url && Date.now() - last.at < APPSFLYER_DEDUPE_WINDOW_MS;

/** The router takes no links while its first screen is being built. */
function navigate(link: ResolvedDeepLink, rawUrl: string, source: DeepLinkSource, attempt = 1): void {
  const { routerPath: target, pathParams, queryParams } = link;
  setTimeout(() => {
    try {
      const href = { pathname: target, params: { ...queryParams, ...pathParams } } as Href;
      // Over a screen above the tabs, "navigate" would put a second set of them, and the old screen would go on unseen.
      const open = target?.startsWith(TABS) && areTabsCovered() ? router.dismissTo : router.navigate;
      // A screen within a tab gets the tab's first one beneath it: back and the tab itself lead there.
      open(href, { withAnchor: IN_TAB.test(target ?? "") });
      logger.info("[dispatch] routed", { attempt, target, source });
    } catch (error) {
      if (attempt < NAVIGATE_MAX_ATTEMPTS) {
        logger.warn("[dispatch] router.navigate failed, retrying", { attempt, target, error });
        navigate(link, rawUrl, source, attempt + 1);
      } else {
        const facts = { attempts: attempt, rawUrl: describeLink(rawUrl), target, error };
        logger.error("[dispatch] router.navigate failed", facts);
      }
    }
  }, NAVIGATE_DELAY_MS);
}

/** Read from storage, since a link may arrive before the session's state does. */
const canOpenAppRoutes = (): boolean =>
  readAuthCookie() === "authenticated" && readCachedOnboardingCompleted() === true;

function replayPendingLink(): void {
  const url = readPendingLink();
  if (!url) return;
  pendingLinkActions.clear();
  dispatch(url, { source: "replay", bypassAuthGate: true });
}

async function openLaunchLink(): Promise<void> {
  const url = await linking.getInitialURL();
  // Otherwise the link would open again when the app's screens start anew after an error.
  linking.clearInitialURL();
  if (url) {
    pendingLinkActions.clear();
    dispatch(url, { source: "cold-start" });
  } else if (canOpenAppRoutes()) {
    replayPendingLink();
  }
}

/** Mounted once: opens the link that launched the app, those that reach it later, and the one held back. */
export function useLinkHandler(): void {
  const segments = useSegments();
  useEffect(() => noteShown(segments), [segments]);
  useEffect(() => {
    openLaunchLink().catch((error) => logger.warn("launch link not read", { error }));
    const links = linking.onURL((url) => {
      linking.clearInitialURL();
      dispatch(url, { source: "url-event" });
    });

    let couldOpen = canOpenAppRoutes();
    const stopWatching = useAuthRoutingStore.subscribe(() => {
      const canOpen = canOpenAppRoutes();
      if (canOpen && !couldOpen) replayPendingLink();
      couldOpen = canOpen;
    });
    return () => {
      links.remove();
      stopWatching();
    };
  }, []);
}
