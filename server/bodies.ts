import type { MiddlewareHandler } from "hono";
import { bodyLimit } from "hono/body-limit";
import { Refusal } from "./refusal";

const MOST_BYTES = 1024 * 1024;
const LARGE_BYTES = 64 * 1024;
/** Thousands that begin and never end would fill the memory. */
const MOST_LARGE_AT_ONCE = 100;

function refuseLarge(): never {
  throw new Refusal(413, "request_too_large_error");
}

export function limitBodies(): MiddlewareHandler {
  const limitEndless = bodyLimit({ maxSize: MOST_BYTES, onError: refuseLarge });
  let large = 0;
  return async (c, next) => {
    const isEndless = c.req.header("Transfer-Encoding") !== undefined;
    const length = Number(c.req.header("Content-Length") ?? 0);
    if (length > MOST_BYTES) refuseLarge();
    if (!isEndless && length <= LARGE_BYTES) return next();
    if (large >= MOST_LARGE_AT_ONCE) throw new Refusal(503, "busy_error");
    large += 1;
    try {
      // A body that was begun and isn't read to its end breaks the connection under the next request.
      return await (isEndless ? limitEndless(c, next) : next());
    } finally {
      large -= 1;
    }
  };
}
