import { useEffect } from "react";
import { clearJwtCache, getJwt } from "#/src/api/jwt-cache";
import { getLogger } from "#/src/foundation/logger";
import { MavuAppBridge } from "#/src/platform/app-bridge";
import { MavuRtc } from "#/src/platform/rtc";
import { CallState } from "#/src/platform/rtc/contract";
import { useSession } from "#/src/services/auth/auth-client";
import { useCallStore } from "../engine/store";

const logger = getLogger("call-auth");

/** A refused token may look valid for another hour: unless it is cleared, the user couldn't call until then. */
function getLineToken(wasRefused: boolean): Promise<string | undefined> {
  if (wasRefused) clearJwtCache();
  return getJwt();
}

function acceptIncomingCalls(): void {
  try {
    MavuRtc.setCallsEnabled(true);
  } catch (error) {
    logger.warn("setCallsEnabled(true) failed", { error });
  }
}

/** During a call the line must stay open, also while Android has removed the app's screens. */
const isOnCall = () => MavuRtc.getCalls().some(({ state }) => state !== CallState.Ended);

/** How many screens keep the line open: Android may create new ones before it removes the old ones. */
let holders = 0;

/** Without screens the app can't ring: after the last call the line is closed, and the service sends pushes instead. */
function closeLineWithoutScreens(): void {
  const check = () => {
    if (holders === 0 && isOnCall()) return;
    unsubscribe();
    if (holders === 0) MavuAppBridge.setAuthTokenSource?.(null);
  };
  const unsubscribe = useCallStore.subscribe(check);
  check();
}

/** Lets the phone take calls for the signed-in user. The sign-out takes that back. */
export function useAuthTokenBridge(): void {
  const { isAuthenticated, isLoading } = useSession();
  useEffect(() => {
    if (isLoading || !isAuthenticated) return;
    let isCurrent = true;
    acceptIncomingCalls();
    const bridge = async () => {
      const token = await getJwt();
      if (!isCurrent) return;
      if (token || !isOnCall()) MavuAppBridge.setAuthToken(token ?? null);
      // A token lasts an hour, and there may be none yet: the line asks again whenever it opens.
      MavuAppBridge.setAuthTokenSource?.(getLineToken);
      logger.info("auth token bridged to native");
    };
    holders++;
    bridge().catch((error) => {
      if (isCurrent) MavuAppBridge.setAuthToken(null);
      logger.error("failed to bridge auth token", { error });
    });
    return () => {
      isCurrent = false;
      holders--;
      closeLineWithoutScreens();
    };
  }, [isAuthenticated, isLoading]);
}
