/*
 * Watches the forwarding setting while the flow's action is to enable it; once a fetch made after
 * mounting reports it as on, saves the carrier and opens the success screen.
 */
import { useRouter } from "expo-router";
import { useEffect, useEffectEvent, useRef } from "react";
import { useSettings } from "#/src/api/queries/settings";
import { getBaseCallForwardingAction } from "../flow/actions";
import { useCallForwardingStore } from "../flow/store";
import { logger } from "../logger";
import { usePersistCarrier } from "./use-persist-carrier";

/** Leads to the success after all where the backend confirms the forwarding later than it was waited for. */
export function useLateCallForwardingSuccess({ enabled = true } = {}): void {
  const router = useRouter();
  const action = useCallForwardingStore((state) => state.action);
  const carrier = useCallForwardingStore((state) => state.selectedCarrier);
  const persistCarrier = usePersistCarrier();
  const isEnabling = enabled && getBaseCallForwardingAction(action) === "enable";
  const { data: isEnabled, isFetchedAfterMount } = useSettings(
    (settings) => settings.call_forwarding_enabled === true,
    { enabled: isEnabling, refetchOnMount: "always" },
  );
  // The confirmation can drop and return while mounted, for instance when the action changes; this
  // keeps the success from opening twice.
  const hasFired = useRef(false);

  const succeed = useEffectEvent(() => {
    if (hasFired.current) return;
    hasFired.current = true;
    logger.warn("call-forwarding verified after the verification window", { action });
    persistCarrier(carrier);
    router.replace("/call-forwarding/success");
  });
  // Cached data may still say "on" from an earlier time, so only a fetch made since mounting
  // counts.
  const isConfirmed = isEnabling && isFetchedAfterMount && isEnabled === true;
  useEffect(() => {
    if (isConfirmed) succeed();
  }, [isConfirmed]);
}
