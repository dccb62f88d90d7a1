import type { Logger } from "#/src/foundation/logger";
import {
  clearBearerSessionToken,
  isSignOutPending,
  readBearerSessionToken,
  readSessionToken,
} from "./storage";

export type FetchFn = (input: string | URL | Request, init?: RequestInit) => Promise<Response>;

/** Gives up after `timeoutMs`; the caller's own signal still counts. */
export function createTimedFetch(fetchFn: FetchFn, timeoutMs: number): FetchFn {
  return async (input, init) => {
    const controller = new AbortController();
    const abort = () => controller.abort();
    const timer = setTimeout(abort, timeoutMs);
    const signal = init?.signal;
    if (signal?.aborted) abort();
    else signal?.addEventListener("abort", abort, { once: true });
    try {
      return await fetchFn(input, { ...init, signal: controller.signal });
    } finally {
      clearTimeout(timer);
      signal?.removeEventListener("abort", abort);
    }
  };
}

/** Rejects successful answers that aren't JSON, such as a hotspot's login page: they say nothing about the session. */
export function createPageRefusingFetch(fetchFn: FetchFn): FetchFn {
  return async (input, init) => {
    const response = await fetchFn(input, init);
    const type = response.headers.get("Content-Type") ?? "";
    if (response.ok && !type.includes("json")) throw new TypeError("Something came in place of an answer");
    return response;
  };
}

/** Sends the session token kept from a former install, until the service refuses it. */
export function createBearerFetch(fetchFn: FetchFn): FetchFn {
  return async (input, init) => {
    const token = readBearerSessionToken();
    if (!token) return fetchFn(input, init);
    const headers = new Headers(init?.headers ?? (input instanceof Request ? input.headers : undefined));
    if (!headers.has("authorization")) headers.set("Authorization", `Bearer ${token}`);
    const response = await fetchFn(input, { ...init, headers });
    if (response.status === 401) clearBearerSessionToken();
    return response;
  };
}

/** Answers requests for the session with "none", without the service, if no user is signed in or a sign-out is due. */
export function createSignedOutFetch(fetchFn: FetchFn): FetchFn {
  return async (input, init) => {
    const { pathname } = new URL(input instanceof Request ? input.url : input);
    const asksForSession = pathname.endsWith("/get-session");
    if (!asksForSession || (readSessionToken() && !isSignOutPending())) return fetchFn(input, init);
    return new Response("null", { headers: { "Content-Type": "application/json" } });
  };
}

export function createLoggingFetch(fetchFn: FetchFn, logger: Logger): FetchFn {
  return async (input, init) => {
    const request = input instanceof Request ? input : undefined;
    const method = (init?.method ?? request?.method ?? "GET").toUpperCase();
    const line = `${method} ${request?.url ?? input}`;
    const startedAt = Date.now();
    logger.debug(line);
    try {
      const response = await fetchFn(input, init);
      logger.debug(`${line} ${response.status} (${Date.now() - startedAt}ms)`);
      return response;
    } catch (error) {
      logger.warn(`${line} failed (${Date.now() - startedAt}ms): ${error}`);
      throw error;
    }
  };
}
