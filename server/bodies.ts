import type { MiddlewareHandler } from "hono";
import { bodyLimit } from "hono/body-limit";
import { Refusal } from "./refusal";

const MOST_BYTES = 1024 * 1024;

function refuseLarge(): never {
  throw new Refusal(413, "request_too_large_error");
}

const limitEndless = bodyLimit({ maxSize: MOST_BYTES, onError: refuseLarge });

/**
 * Leaves only bodies of unknown length to the library's limit. That begins to read every body, and one that isn't read
 * to its end breaks the connection for the next request.
 */
export const limitBodies: MiddlewareHandler = (c, next) => {
  if (c.req.header("Transfer-Encoding") !== undefined) return limitEndless(c, next);
  if (Number(c.req.header("Content-Length") ?? 0) > MOST_BYTES) refuseLarge();
  return next();
};
