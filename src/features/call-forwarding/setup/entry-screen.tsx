import { Redirect } from "expo-router";
import { useSettings } from "#/src/api/queries/settings";
import { useSession } from "#/src/services/auth/session";

/** Leads to whatever there is to change: forwarding that is on is switched off, and the reverse. */
export function CallForwardingEntryScreen() {
  const { isAuthenticated, isLoading } = useSession();
  const { data: isEnabled } = useSettings((settings) => settings.call_forwarding_enabled ?? false, {
    enabled: isAuthenticated,
  });
  if (isLoading || !isAuthenticated || isEnabled === undefined) return null;
  const action = isEnabled ? "disable" : "enable";
  return <Redirect href={`/call-forwarding/${action}?action=${action}`} />;
}
