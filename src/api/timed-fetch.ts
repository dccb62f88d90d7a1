import { TimeoutError } from "./errors";

export interface RequestLogger {
  debug?: (message: string) => void;
  warn?: (message: string) => void;
}

interface TimedFetchOptions {
  timeout: number;
  logger: RequestLogger;
  fetch?: typeof fetch;
}

export const isAbortError = (value: unknown): boolean =>
  typeof value === "object" &&
  value !== null &&
  (("name" in value && value.name === "AbortError") || ("code" in value && value.code === 20));

function anySignal(first: AbortSignal, second: AbortSignal): AbortSignal {
  if (typeof AbortSignal.any === "function") return AbortSignal.any([first, second]);
  const either = new AbortController();
  for (const signal of [first, second]) {
    if (signal.aborted) either.abort(signal.reason);
    else signal.addEventListener("abort", () => either.abort(signal.reason), { once: true });
  }
  return either.signal;
}

/** Gives up when no response has arrived after `timeout`; reading its body afterwards has no limit. */
export function createFetch({ timeout, logger, fetch: send = fetch }: TimedFetchOptions): typeof fetch {
  return async (input, init) => {
    const request = input instanceof Request && !init ? input : new Request(input, init);
    const line = `${request.method} ${request.url}`;
    const timer = new AbortController();
    const timerId = setTimeout(() => timer.abort(), timeout);
    const signal = request.signal ? anySignal(request.signal, timer.signal) : timer.signal;
    const startedAt = performance.now();
    const elapsed = () => `${Math.round(performance.now() - startedAt)}ms`;

    logger.debug?.(line);
    try {
      const response = await send(request, { signal });
      logger.debug?.(`${line} ${response.status} (${elapsed()})`);
      return response;
    } catch (error) {
      if (!isAbortError(error)) {
        logger.warn?.(`${line} failed (${elapsed()}): ${error}`);
        throw error;
      }
      if (!timer.signal.aborted) throw error;
      logger.warn?.(`${line} timed out after ${timeout}ms`);
      throw new TimeoutError(request.method, request.url, timeout);
    } finally {
      clearTimeout(timerId);
    }
  };
}
