import type { MiddlewareHandler } from "hono";
import { bodyLimit } from "hono/body-limit";
import { Refusal, refusalResponse } from "./refusal";

const MOST_BYTES = 1024 * 1024;
const LARGE_BYTES = 64 * 1024;
/** Thousands that begin and never end would fill the memory. */
const MOST_LARGE_AT_ONCE = 100;

export function limitBodies(): MiddlewareHandler {
  const limit = bodyLimit({
    maxSize: MOST_BYTES,
    onError: (c) => refusalResponse(c, new Refusal(413, "request_too_large_error")),
  });
  let large = 0;
  return async (c, next) => {
    const isEndless = c.req.header("Transfer-Encoding") !== undefined;
    if (!isEndless && Number(c.req.header("Content-Length") ?? 0) <= LARGE_BYTES) return next();
    if (large >= MOST_LARGE_AT_ONCE) throw new Refusal(503, "busy_error");
    large += 1;
    try {
      return await limit(c, next);
    } finally {
      large -= 1;
    }
  };
}
