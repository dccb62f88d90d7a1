import { t } from "@lingui/core/macro";
import { useRouter } from "expo-router";
import { useEffect, useRef } from "react";
import { bounded } from "#/packages/core/with-timeout";
import type { UserAddress } from "#/src/api/types";
import { toast } from "#/src/design-system/toast";
import { type AddressCandidate, hasCoordinate, useUpdateUserLocation } from "#/src/features/address";
import { announceEmergencyCall, startCall } from "#/src/features/calls";
import type { Logger } from "#/src/foundation/logger";
import { appState } from "#/src/platform/app-state";
import { dismissKeyboard } from "#/src/platform/keyboard";
import { EMERGENCY_LOCATION_ORIGIN, RELAY_CALL_KIND } from "./e911-emergency-location-constants";
import { isReportedElsewhere, reportPlace } from "./reported-place";

/** The call starts after this time even if the service hasn't confirmed the place. */
const LOCATION_REPORT_TIMEOUT_MS = 5_000;

export function getAddressCoordinates(address: AddressCandidate | UserAddress | null | undefined) {
  if (!address) return null;
  const { latitude, longitude } = address;
  return hasCoordinate(latitude) && hasCoordinate(longitude) ? { latitude, longitude } : null;
}

/** Reports the place if the service may have another one, then starts the call or lets `onConfirmed` do so. */
export function useEmergencyCall(dialedNumber: string, logger: Logger, onConfirmed?: () => Promise<void>) {
  const router = useRouter();
  const updateLocation = useUpdateUserLocation();
  const isOpen = useRef(false);
  const isCalling = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  const continueEmergencyCall = async () => {
    dismissKeyboard();
    if (onConfirmed) return onConfirmed();
    router.back();
    try {
      await startCall(RELAY_CALL_KIND, dialedNumber, EMERGENCY_LOCATION_ORIGIN);
    } catch {
      toast.error(t`Couldn't start the emergency call. Please try again.`);
    }
  };

  return {
    isPatchingLocation: updateLocation.isPending,
    async confirmAndCall(
      overrideAddress: AddressCandidate | null,
      registeredAddress: UserAddress | null | undefined,
    ) {
      if (isCalling.current) return;
      isCalling.current = true;
      const endAnnouncement = announceEmergencyCall(dialedNumber);
      const place = getAddressCoordinates(overrideAddress ?? registeredAddress);
      if (place && (overrideAddress || isReportedElsewhere(place))) {
        const report = reportPlace(place, (body) => updateLocation.mutateAsync({ body }));
        // Leaving the app ends the wait: no timer would, as Android stops them in the background.
        const left = new AbortController();
        const subscription = appState.onChange(() => left.abort());
        await bounded(() => report, LOCATION_REPORT_TIMEOUT_MS, left.signal).catch((err) =>
          logger.warn("[emergency-location] location patch failed; starting emergency call", { err }),
        );
        subscription.remove();
      }
      if (isOpen.current) await continueEmergencyCall();
      endAnnouncement();
    },
  };
}
