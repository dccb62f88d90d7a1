import { useEffect, useEffectEvent, useRef, useState } from "react";
import { getLogger } from "#/src/foundation/logger";
import { appState } from "#/src/platform/app-state";
import { MavuContactsModule } from "#/src/platform/contacts";

/** Address books may save a change only a moment after their form has closed. */
const CONTACT_LOOKUP_RETRY_DELAY_MS = 350;

const logger = getLogger("dialer");

/** `refreshToken` rises whenever the phone's contacts may have changed: they are then searched again. */
export function useContactLookups() {
  const [refreshToken, setRefreshToken] = useState(0);
  const retry = useRef<ReturnType<typeof setTimeout>>(undefined);

  const refreshOnce = () => {
    try {
      MavuContactsModule.invalidateDialerContactSuggestions();
    } catch (error) {
      logger.warn("failed to invalidate dialer contact suggestion index", { error });
    }
    setRefreshToken((token) => token + 1);
  };
  const refresh = () => {
    clearTimeout(retry.current);
    refreshOnce();
    retry.current = setTimeout(refreshOnce, CONTACT_LOOKUP_RETRY_DELAY_MS);
  };

  const refreshOnReturn = useEffectEvent(refresh);
  useEffect(() => {
    const subscription = appState.onChange((state) => state === "active" && refreshOnReturn());
    return () => {
      subscription.remove();
      clearTimeout(retry.current);
    };
  }, []);

  return { refreshToken, refresh };
}
