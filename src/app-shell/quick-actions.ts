import { msg } from "@lingui/core/macro";
import { useEffect } from "react";
import { useSettings } from "#/src/api/queries/settings";
import { getLogger } from "#/src/foundation/logger";
import { i18n } from "#/src/foundation/texts";
import { MavuQuickActions, type QuickActionItem } from "#/src/platform/quick-actions";
import { useSession } from "#/src/services/auth/session";
import { dispatch } from "#/src/services/deep-links/dispatch";

const logger = getLogger("quick-actions");

/** The launcher may still report a shortcut that a former version of the app gave it. */
const LINKS: Readonly<Record<string, string>> = {
  "delete-with-cf": "/delete-account/feedback",
  "delete-no-cf": "/settings/support",
  "get-help": "/settings/support",
  "enable-call-forwarding": "/call-forwarding/enable",
  uninstall: "/delete-account/feedback",
};

const SHORTCUTS = [
  {
    id: "get-help",
    title: msg`Get Help`,
    subtitle: msg`Our team is available to help you 24/7`,
    systemIcon: "ic_help",
  },
  {
    id: "uninstall",
    title: msg`Uninstall`,
    subtitle: msg`Delete your Mavu account`,
    systemIcon: "ic_delete",
  },
];

const deepLinkForActionId = (id: string): string | null =>
  Object.hasOwn(LINKS, id) ? (LINKS[id] ?? null) : null;

/** The same shortcuts whether or not calls are forwarded. */
const buildQuickActionItems = (_state: { callForwardingEnabled: boolean }): QuickActionItem[] =>
  SHORTCUTS.map(({ title, subtitle, ...item }) => ({
    ...item,
    title: i18n._(title),
    subtitle: i18n._(subtitle),
  }));

function open(id: string, phase: "cold-start" | "warm"): void {
  const url = deepLinkForActionId(id);
  if (url === null) {
    logger.warn("ignored tap for unknown action id", { id, phase });
    return;
  }
  logger.info("dispatching", { id, phase, url });
  dispatch(url, { source: "quick-action" });
}

/** Keeps the launcher's shortcuts for as long as somebody is signed in, and opens what they stand for. */
export function useQuickActions(): void {
  const { isAuthenticated } = useSession();
  const { data: callForwardingEnabled } = useSettings(
    (settings) => Boolean(settings.call_forwarding_enabled),
    {
      enabled: isAuthenticated,
    },
  );

  useEffect(() => {
    // A sign-out takes the settings away and removes the shortcuts; the next user's bring them back.
    if (callForwardingEnabled === undefined) return;
    MavuQuickActions.setItems(buildQuickActionItems({ callForwardingEnabled })).catch((error) => {
      logger.error("setItems failed", { error });
    });
  }, [callForwardingEnabled]);

  useEffect(() => {
    const id = MavuQuickActions.consumeInitialActionId();
    if (id) open(id, "cold-start");
    const subscription = MavuQuickActions.addListener("onQuickAction", (event) => open(event.id, "warm"));
    return () => subscription.remove();
  }, []);
}
