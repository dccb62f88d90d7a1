import { LANGUAGE_FAILURE_THRESHOLD, LANGUAGE_FAILURE_WINDOW_MS } from "./constants";

/** Begins the ids of all footer notices that tell of a failed language change. */
export const LANGUAGE_FAILURE_PREFIX = "language-change-failed";

const filterRecentFailures = (times: readonly number[], now = Date.now()): number[] =>
  times.filter((time) => now - time <= LANGUAGE_FAILURE_WINDOW_MS);

export const isContinuousFailure = (times: readonly number[], now = Date.now()): boolean =>
  filterRecentFailures(times, now).length >= LANGUAGE_FAILURE_THRESHOLD;

export const withRecentFailure = (times: readonly number[], now = Date.now()): number[] => [
  ...filterRecentFailures(times, now),
  now,
];
