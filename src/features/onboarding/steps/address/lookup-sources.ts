import { startTimer, type Timer, withFallback } from "#/packages/core/with-fallback";
import { useLookupLocation } from "#/src/features/address";
import { type AppState, appState } from "#/src/platform/app-state";
import type { NativePermissionStatus } from "#/src/platform/permissions";
import { permissionsActions } from "#/src/services/permissions";

const PERMISSION_REQUEST_TIMEOUT_MS = 8000;
const PERMISSION_CHECK_TIMEOUT_MS = 1500;
const CURRENT_LOCATION_TIMEOUT_MS = 10_000;

/** Runs only while the app is in front, since the user may take long to read the phone's question over it. */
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

/** After a refusal, the status is checked once more: it may be "blocked", or the user may have allowed it after all. */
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
