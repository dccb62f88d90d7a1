import { startTimer, type Timer, withFallback } from "#/packages/core/with-fallback";
import { useLookupLocation } from "#/src/features/address";
import { type AppState, appState } from "#/src/platform/app-state";
import type { NativePermissionStatus } from "#/src/platform/permissions";
import { permissionsActions } from "#/src/services/permissions";

const PERMISSION_REQUEST_TIMEOUT_MS = 8000;
const PERMISSION_CHECK_TIMEOUT_MS = 1500;
const CURRENT_LOCATION_TIMEOUT_MS = 10_000;

/** Begins anew when the app is in front again: the system's prompt covers it for as long as the user reads. */
const startForegroundTimer: Timer = (onEnd, ms) => {
  let stop = () => {};
  const follow = (state: AppState) => {
    stop();
    if (state === "active") stop = startTimer(onEnd, ms);
  };
  follow(appState.current());
  const subscription = appState.onChange(follow);
  return () => {
    subscription.remove();
    stop();
  };
};

const checkLocationPermissionWithTimeout = () =>
  withFallback(permissionsActions.check("location"), PERMISSION_CHECK_TIMEOUT_MS, "denied" as const);

/** What the system records may say more than a refusal does: that it was the last one, or that it was taken back. */
export async function requestLocationPermissionWithFallback(): Promise<NativePermissionStatus> {
  const answer = await withFallback(
    permissionsActions.request("location"),
    PERMISSION_REQUEST_TIMEOUT_MS,
    "denied" as const,
    startForegroundTimer,
  );
  return answer === "denied" ? checkLocationPermissionWithTimeout() : answer;
}

export function useBoundedLookupLocation() {
  const location = useLookupLocation();
  return {
    ...location,
    requestPermission: requestLocationPermissionWithFallback,
    getCurrentLocation: () => withFallback(location.getCurrentLocation(), CURRENT_LOCATION_TIMEOUT_MS, null),
  };
}
