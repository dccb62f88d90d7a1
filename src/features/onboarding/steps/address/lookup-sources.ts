import {
  type AddressLookupProvider,
  fetchAddressFromPlace,
  fetchAddressFromQuery,
  fetchAddressSuggestionsFromCoordinates,
  fetchSuggestions,
  useLookupLocation,
} from "#/src/features/address";
import { type AppState, appState } from "#/src/platform/app-state";
import type { NativePermissionStatus } from "#/src/platform/permissions";
import { permissionsActions } from "#/src/services/permissions";

const LOOKUP_TIMEOUT_MS = 8000;
const PERMISSION_REQUEST_TIMEOUT_MS = 8000;
const PERMISSION_CHECK_TIMEOUT_MS = 1500;
const CURRENT_LOCATION_TIMEOUT_MS = 10_000;

/** Calls back once, unless it is stopped with what it answers. */
type Timer = (onEnd: () => void, ms: number) => () => void;

const startTimer: Timer = (onEnd, ms) => {
  const timer = setTimeout(onEnd, ms);
  return () => clearTimeout(timer);
};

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

/** Settles for the fallback where the answer takes too long; a step never waits for the world outside. */
async function withTimeout<Value, Fallback>(
  promise: Promise<Value>,
  ms: number,
  fallback: Fallback,
  start = startTimer,
): Promise<Value | Fallback> {
  let stop = () => {};
  const limit = new Promise<Fallback>((resolve) => {
    stop = start(() => resolve(fallback), ms);
  });
  try {
    return await Promise.race([promise, limit]);
  } finally {
    stop();
  }
}

/** A request's own way to be taken back, which its caller's signal takes, too. */
function createLinkedAbortController(outer?: AbortSignal) {
  const abortController = new AbortController();
  const abort = () => abortController.abort();
  if (outer?.aborted) abort();
  else outer?.addEventListener("abort", abort, { once: true });
  return { abortController, dispose: () => outer?.removeEventListener("abort", abort) };
}

/** The same for a request, which is taken back once nobody waits for it any more. */
async function withAbortableTimeout<Value, Fallback>(
  request: (signal: AbortSignal) => Promise<Value>,
  fallback: Fallback,
  outer?: AbortSignal,
): Promise<Value | Fallback> {
  const { abortController, dispose } = createLinkedAbortController(outer);
  try {
    return await withTimeout(request(abortController.signal), LOOKUP_TIMEOUT_MS, fallback);
  } finally {
    dispose();
    abortController.abort();
  }
}

async function fetchSuggestionsWithTimeout(query: string, countryCode: string, outer?: AbortSignal) {
  const found = await withAbortableTimeout(
    (signal) => fetchSuggestions(query, countryCode, signal),
    null,
    outer,
  );
  if (found) return found;
  // No rows at all would tell the user that the address doesn't exist.
  const error = new Error(`Autocomplete request timed out after ${LOOKUP_TIMEOUT_MS}ms`);
  error.name = "TimeoutError";
  throw error;
}

const fetchAddressFromPlaceWithTimeout = (placeId: string, countryCode: string, outer?: AbortSignal) =>
  withAbortableTimeout((signal) => fetchAddressFromPlace(placeId, countryCode, signal), null, outer);

const fetchAddressFromQueryWithTimeout = (query: string, countryCode: string, outer?: AbortSignal) =>
  withAbortableTimeout((signal) => fetchAddressFromQuery(query, countryCode, signal), null, outer);

const fetchAddressSuggestionsFromCoordinatesWithTimeout = (
  latitude: number,
  longitude: number,
  countryCode?: string,
  outer?: AbortSignal,
) =>
  withAbortableTimeout(
    (signal) => fetchAddressSuggestionsFromCoordinates(latitude, longitude, countryCode, signal),
    [],
    outer,
  );

export const boundedLookupProvider: AddressLookupProvider = {
  fetchSuggestions: fetchSuggestionsWithTimeout,
  fetchAddressFromPlace: fetchAddressFromPlaceWithTimeout,
  fetchAddressFromQuery: fetchAddressFromQueryWithTimeout,
  fetchAddressSuggestionsFromCoordinates: fetchAddressSuggestionsFromCoordinatesWithTimeout,
};

const checkLocationPermissionWithTimeout = () =>
  withTimeout(permissionsActions.check("location"), PERMISSION_CHECK_TIMEOUT_MS, "denied" as const);

/** What the system records may say more than a refusal does: that it was the last one, or that it was taken back. */
export async function requestLocationPermissionWithFallback(): Promise<NativePermissionStatus> {
  const answer = await withTimeout(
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
    getCurrentLocation: () => withTimeout(location.getCurrentLocation(), CURRENT_LOCATION_TIMEOUT_MS, null),
  };
}
