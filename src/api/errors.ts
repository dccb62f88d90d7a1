/**
 * Gives failed requests three classes, told apart by whether an answer came and whether time ran
 * out. Each keeps the method and address and can carry the original failure as `cause`. The
 * constants fill in for an answer that doesn't name its own code and type.
 */
export const UNKNOWN_ERROR_CODE = "generic_error";
export const DEFAULT_ERROR_TYPE = "error";

/** What the backend sends with a failing status. */
export interface ApiErrorBody {
  error: { code: string; type: string; reason?: string };
}

/**
 * Checks that the keys are there, not what they hold. The object tests come first because `in`
 * throws on a plain text or null.
 */
export function isRawApiError(value: unknown): value is ApiErrorBody {
  if (typeof value !== "object" || value === null || !("error" in value)) return false;
  const { error } = value;
  return typeof error === "object" && error !== null && "code" in error && "type" in error;
}

/** The backend answered with a failing status. */
export class ApiError extends Error {
  override readonly name = "ApiError";
  readonly error: Readonly<{ code: string; type: string; reason: string | undefined }>;

  constructor(
    readonly status: number,
    readonly code: string,
    readonly type: string,
    readonly method: string,
    readonly url: string,
    readonly reason?: string,
    options?: ErrorOptions,
  ) {
    // Reads like "GET /calls -> 404 not_found", where the address is the one passed in.
    super(`${method} ${url} -> ${status} ${code}`, options);
    this.error = Object.freeze({ code, type, reason });
  }
}

/** No answer arrived. */
export class NetworkError extends Error {
  override readonly name = "NetworkError";

  constructor(
    readonly method: string,
    readonly url: string,
    options?: ErrorOptions,
  ) {
    super(`${method} ${url} -> network error`, options);
  }
}

/** No answer arrived in time. */
export class TimeoutError extends Error {
  override readonly name = "TimeoutError";

  constructor(
    readonly method: string,
    readonly url: string,
    readonly timeoutMs: number,
    options?: ErrorOptions,
  ) {
    super(`${method} ${url} -> timeout after ${timeoutMs}ms`, options);
  }
}

export const isApiError = (value: unknown): value is ApiError => value instanceof ApiError;

/**
 * A 401 alone isn't enough, as it needs the matching reason; the code "deleted_user_error" counts
 * with any status.
 */
export const tellsDeletedAccount = (error: unknown): boolean =>
  isApiError(error) &&
  (error.code === "deleted_user_error" || (error.status === 401 && error.reason === "account_deleted"));
