import { useEffect, useRef } from "react";
import { useQueryRestoreReady } from "#/src/api/query-client";
import { getLogger } from "#/src/foundation/logger";
import { splash } from "#/src/platform/splash";
import { useAuthMigrationSettledStore } from "#/src/services/auth/migration-settled";
import { useAuthRoutingStore } from "#/src/services/auth/routing";

const SAFETY_TIMEOUT_MS = 3000;

const logger = getLogger("splash");

/**
 * Hides the splash once the first screen has what it shows: the stored user of somebody signed in, the check for a
 * former install's session for everybody else. Nobody waits longer than the safety timeout.
 */
export function useSplash(): void {
  const status = useAuthRoutingStore((state) => state.status);
  const settled = useAuthMigrationSettledStore((state) => state.settled);
  const restoreReady = useQueryRestoreReady();
  const isHidden = useRef(false);

  const hide = (reason: string, level: "debug" | "warn" = "debug") => {
    if (isHidden.current) return;
    isHidden.current = true;
    splash.hide();
    logger[level](`hidden (${reason})`);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: one timer for the navigator's life
  useEffect(() => {
    const timer = setTimeout(() => hide("safety-timeout-3s", "warn"), SAFETY_TIMEOUT_MS);
    return () => clearTimeout(timer);
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: `hide` works once, whichever render it is from
  useEffect(() => {
    if (status === "authed" ? restoreReady : settled)
      hide(`status=${status}, authMigrationSettled=${settled}, queryRestoreReady=${restoreReady}`);
  }, [status, settled, restoreReady]);
}
