/*
 * Puts a time limit on the client's requests and ties each to the caller's abort signal. Every
 * wrapper goes through withAbortableTimeout, which gives the request a signal of its own and
 * aborts that signal at the end. What a time-out means differs: single addresses become null and
 * nearby places an empty list, while suggestions throw.
 */
import { withFallback } from "#/packages/core/with-fallback";
import type { AddressLookupProvider } from "../lookup/options";
import {
  fetchAddressFromCoordinates,
  fetchAddressFromPlace,
  fetchAddressFromQuery,
  fetchAddressSuggestionsFromCoordinates,
  fetchSuggestions,
} from "./client";

const LOOKUP_TIMEOUT_MS = 8000;

/** An abort controller for one request, which the caller's signal aborts as well. */
function createLinkedAbortController(outer?: AbortSignal) {
  const abortController = new AbortController();
  const abort = () => abortController.abort();
  // A signal that is already aborted fires no further event, so its state has to be checked first.
  if (outer?.aborted) abort();
  else outer?.addEventListener("abort", abort, { once: true });
  // Unless removed, the listeners of finished requests would pile up on an outer signal that lives
  // longer.
  return { abortController, dispose: () => outer?.removeEventListener("abort", abort) };
}

/** Answers the fallback where the request takes too long, and aborts it. */
async function withAbortableTimeout<Value, Fallback>(
  request: (signal: AbortSignal) => Promise<Value>,
  fallback: Fallback,
  outer?: AbortSignal,
): Promise<Value | Fallback> {
  const { abortController, dispose } = createLinkedAbortController(outer);
  try {
    return await withFallback(request(abortController.signal), LOOKUP_TIMEOUT_MS, fallback);
  } finally {
    dispose();
    // Runs on every way out. After a time-out it stops the request that is still under way.
    abortController.abort();
  }
}

async function fetchSuggestionsWithTimeout(query: string, countryCode: string, outer?: AbortSignal) {
  // The null fallback tells a time-out from a real answer without rows: an empty array is truthy
  // and is returned as it is.
  const found = await withAbortableTimeout(
    (signal) => fetchSuggestions(query, countryCode, signal),
    null,
    outer,
  );
  if (found) return found;
  // No rows at all would tell the user that the address doesn't exist.
  const error = new Error(`Autocomplete request timed out after ${LOOKUP_TIMEOUT_MS}ms`);
  // Gives callers a name by which to tell this from an abort.
  error.name = "TimeoutError";
  throw error;
}

const fetchAddressFromPlaceWithTimeout = (placeId: string, countryCode: string, outer?: AbortSignal) =>
  withAbortableTimeout((signal) => fetchAddressFromPlace(placeId, countryCode, signal), null, outer);

const fetchAddressFromQueryWithTimeout = (query: string, countryCode: string, outer?: AbortSignal) =>
  withAbortableTimeout((signal) => fetchAddressFromQuery(query, countryCode, signal), null, outer);

/**
 * Here a time-out looks the same as finding nothing nearby.
 */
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

/**
 * Takes no outer signal, so only the time limit can end it early. It is exported on its own and
 * isn't part of boundedLookupProvider.
 */
export const fetchAddressFromCoordinatesWithTimeout = (
  latitude: number,
  longitude: number,
  countryCode?: string,
) =>
  withAbortableTimeout(
    (signal) => fetchAddressFromCoordinates(latitude, longitude, countryCode, signal),
    null,
  );

/** The search for addresses as every screen uses it, with a time limit for each request. */
export const boundedLookupProvider: AddressLookupProvider = {
  fetchSuggestions: fetchSuggestionsWithTimeout,
  fetchAddressFromPlace: fetchAddressFromPlaceWithTimeout,
  fetchAddressFromQuery: fetchAddressFromQueryWithTimeout,
  fetchAddressSuggestionsFromCoordinates: fetchAddressSuggestionsFromCoordinatesWithTimeout,
};
