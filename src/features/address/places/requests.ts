/*
 * Queries the Google maps web service for address predictions, place details, geocodes and reverse
 * geocodes. The four exported requests go through one shared function, which builds the URL,
 * checks the HTTP status and then the status inside the JSON body. Callers therefore get plain
 * results or a thrown error, and don't have to read a status themselves. An abort signal, where
 * given, is handed on to the fetch.
 */
import { httpFetch } from "#/src/api/http-fetch";
import { envConfig } from "#/src/foundation/environment";

const { baseURL, key } = envConfig.places;

export const isGooglePlacesConfigured = key !== "";

/** One place as the maps service answers it; whatever else it tells is left aside. */
export interface GooglePlace {
  place_id?: string;
  formatted_address?: string;
  address_components: { long_name: string; short_name: string; types: string[] }[];
  geometry?: { location?: { lat?: number; lng?: number } };
  partial_match?: boolean;
}

interface GooglePrediction {
  place_id: string;
  structured_formatting: { main_text: string; secondary_text: string };
  types?: string[];
}

interface GoogleAnswer {
  status?: string;
  error_message?: string;
}

const OK = ["OK"];
/**
 * Finding nothing is a normal outcome of a search, which then returns an empty list. Place details
 * accept only "OK", since there the caller names one particular place.
 */
const OK_OR_NOTHING = ["OK", "ZERO_RESULTS"];

/**
 * Needed besides the HTTP check because the service can report a failure in the body of a 200
 * answer. A missing status counts as a failure too: "REQUEST_DENIED" with the message "No access"
 * ends in "failed: REQUEST_DENIED: No access", an empty answer in "failed: MISSING_STATUS".
 */
function ensureOkStatus(label: string, { status, error_message }: GoogleAnswer, accepted: string[]): void {
  if (status && accepted.includes(status)) return;
  const reason = [status || "MISSING_STATUS", error_message].filter(Boolean).join(": ");
  throw new Error(`Google ${label} failed: ${reason}`);
}

async function ask<Answer>(
  label: string,
  path: string,
  parameters: Record<string, string>,
  accepted: string[],
  signal?: AbortSignal,
): Promise<Answer> {
  // URLSearchParams encodes the values, so an ampersand or a comma in a typed address stays part
  // of that address.
  const url = `${baseURL}/maps/api/${path}?${new URLSearchParams(parameters)}`;
  const response = await httpFetch(url, { signal });
  if (!response.ok) throw new Error(`${label} failed: ${response.status}`);
  const answer = (await response.json()) as Answer & GoogleAnswer;
  ensureOkStatus(label, answer, accepted);
  return answer;
}

const within = (countryCode: string) => `country:${countryCode.toUpperCase()}`;

export async function requestPredictions(input: string, countryCode: string, signal?: AbortSignal) {
  const answer = await ask<{ predictions?: GooglePrediction[] }>(
    "Places autocomplete",
    "place/autocomplete/json",
    { input, key, components: within(countryCode), language: "en", types: "address" },
    OK_OR_NOTHING,
    signal,
  );
  return answer.predictions ?? [];
}

/**
 * The fields asked for don't include place_id, so a caller that needs the id later should keep the
 * one it passed in.
 */
export async function requestPlace(placeId: string, signal?: AbortSignal): Promise<GooglePlace> {
  const { result } = await ask<{ result?: GooglePlace }>(
    "Place details",
    "place/details/json",
    {
      place_id: placeId,
      key,
      language: "en",
      fields: "formatted_address,address_components,geometry",
    },
    OK,
    signal,
  );
  if (!result) throw new Error("Google Place details failed: OK_NO_RESULT");
  return result;
}

export async function requestGeocode(address: string, countryCode: string, signal?: AbortSignal) {
  const answer = await ask<{ results?: GooglePlace[] }>(
    "Address geocode",
    "geocode/json",
    { address, key, language: "en", components: within(countryCode) },
    OK_OR_NOTHING,
    signal,
  );
  return answer.results ?? [];
}

/**
 * Latitude comes first: 41.9 and -87.6 are sent as "41.9,-87.6". No country filter is sent, unlike
 * in the geocode request, so the places found may lie in any country.
 */
export async function requestReverseGeocode(latitude: number, longitude: number, signal?: AbortSignal) {
  const answer = await ask<{ results?: GooglePlace[] }>(
    "Reverse geocode",
    "geocode/json",
    { latlng: `${latitude},${longitude}`, key, language: "en" },
    OK_OR_NOTHING,
    signal,
  );
  return answer.results ?? [];
}
