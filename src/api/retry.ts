import { isApiError } from "./errors";

const MAX_DELAY_MS = 30_000;

/** `failureCount` doesn't count the failure that is being judged. */
type RetryRule = (failureCount: number, error: unknown) => boolean;

const exponentialBackoff = (attempt: number, base: number, max = MAX_DELAY_MS): number =>
  Math.min(base * 2 ** attempt, max);

export const createRetryDelay =
  (base: number, max = MAX_DELAY_MS) =>
  (failureCount: number): number =>
    exponentialBackoff(failureCount, base, max);

interface SmartRetryOptions {
  maxRetries?: number;
  /** Returns undefined to leave the decision to the HTTP status. */
  shouldRetry?: (error: unknown) => boolean | undefined;
}

export function createSmartRetry({ maxRetries = 3, shouldRetry }: SmartRetryOptions = {}): RetryRule {
  return (failureCount, error) => {
    if (failureCount >= maxRetries) return false;
    return shouldRetry?.(error) ?? !(isApiError(error) && error.status < 500);
  };
}

/** The rule of the whole cache: a 401 gets one more try, with a fresh token, unless the account is gone. */
export const createCacheRetry =
  (maxRetries: number): RetryRule =>
  (failureCount, error) => {
    if (failureCount >= maxRetries) return false;
    if (!isApiError(error)) return true;
    if (error.status === 401) return error.reason !== "account_deleted" && failureCount === 0;
    return error.status >= 500;
  };

const MAX_REFUSALS = 10;

/**
 * For a change that the user was told will be sent later. Without an answer from the backend, as behind a hotspot's
 * login page, it is repeated without limit; after an answer that may be temporary, such as 500, ten times.
 */
export const retryPromised: RetryRule = (failureCount, error) =>
  !isApiError(error) || (failureCount < MAX_REFUSALS && createCacheRetry(1)(0, error));
