import { describe, expect, it } from "vitest";
import { ApiError, NetworkError } from "./errors";
import { createCacheRetry, createRetryDelay, createSmartRetry } from "./retry";

const refusal = (status: number, reason?: string) => new ApiError(status, "c", "t", "GET", "/", reason);
const noNetwork = new NetworkError("GET", "/");

/** How often a request that keeps failing is repeated. */
const retries = (rule: (count: number, error: unknown) => boolean, error: unknown) => {
  let count = 0;
  while (rule(count, error)) count++;
  return count;
};

describe("the cache's retries", () => {
  it.each([
    ["no network", noNetwork, 3, 1],
    ["a server error", refusal(503), 3, 1],
    ["an expired token", refusal(401), 1, 1],
    ["a deleted account", refusal(401, "account_deleted"), 0, 0],
    ["too many requests", refusal(429), 0, 0],
    ["a bad request", refusal(400), 0, 0],
  ])("%s", (_what, error, queries, mutations) => {
    expect(retries(createCacheRetry(3), error)).toBe(queries);
    expect(retries(createCacheRetry(1), error)).toBe(mutations);
  });
});

describe("a rule of one's own", () => {
  it("falls back to the status where it gives no answer, and keeps its limit", () => {
    const shouldRetry = (error: unknown) => (error instanceof RangeError ? true : undefined);
    const rule = createSmartRetry({ maxRetries: 8, shouldRetry });
    expect(retries(rule, new RangeError())).toBe(8);
    expect(retries(rule, refusal(404))).toBe(0);
    expect(retries(createSmartRetry(), noNetwork)).toBe(3);
    expect(retries(createSmartRetry(), refusal(401))).toBe(0);
  });
});

it("waits twice as long each time, up to the cap", () => {
  expect([0, 1, 2, 4, 5, 9].map(createRetryDelay(1000))).toEqual([1000, 2000, 4000, 16000, 30000, 30000]);
});
