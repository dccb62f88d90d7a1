import { useEffect } from "react";
import { ensureRecentCalls } from "#/src/api/queries/calls";
import { useMountSettingsQuery } from "#/src/api/queries/settings";
import { useMountUserQuery } from "#/src/api/queries/user";
import { ensureVoicemailsList } from "#/src/api/queries/voicemails";

/** Keeps the user and the settings fresh, and lets the tabs open on data. */
export function useBootstrapQueries(): void {
  useMountUserQuery();
  useMountSettingsQuery();
  useEffect(() => {
    // The tabs fetch again and show the failure themselves.
    ensureRecentCalls().catch(() => {});
    ensureVoicemailsList().catch(() => {});
  }, []);
}
