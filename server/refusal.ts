import type { Context } from "hono";
import { HTTPException } from "hono/http-exception";
import type { ContentfulStatusCode } from "hono/utils/http-status";
import { type output, ZodError, type ZodType } from "zod";
import { turn } from "./in-turn";

/** A request that is refused: it is answered as `{error: {code, type, reason}}`. */
export class Refusal extends Error {
  constructor(
    readonly status: ContentfulStatusCode,
    readonly code: string,
    readonly reason = "",
  ) {
    super(`${status} ${code} ${reason}`.trim());
  }
}

const TYPES: Partial<Record<number, string>> = {
  401: "authentication_error",
  403: "permission_error",
  404: "not_found_error",
  429: "rate_limit_error",
};

export function refusalResponse(c: Context, { status, code, reason }: Refusal): Response {
  const type = TYPES[status] ?? (status >= 500 ? "api_error" : "invalid_request_error");
  return c.json({ error: { code, type, reason } }, status);
}

export function toRefusal(error: unknown): Refusal {
  if (error instanceof Refusal) return error;
  if (error instanceof ZodError) {
    const [issue] = error.issues;
    return new Refusal(
      400,
      "validation_error",
      [issue?.path.join("."), issue?.message].filter(Boolean).join(": "),
    );
  }
  if (error instanceof HTTPException)
    return new Refusal(error.status as ContentfulStatusCode, "request_error");
  // The client closed the connection during its request. This is no error of the service, so it isn't logged.
  if ((error as NodeJS.ErrnoException).code === "ECONNRESET") return new Refusal(400, "request_error");
  console.error(error);
  return new Refusal(500, "internal_error");
}

/** The most items in one request, and in one user's list: few enough to hold up nobody else. */
export const MOST_ITEMS = 10_000;

/** For bodies with a list, which may be long. All others are read by `readBody`. */
export async function readList<Schema extends ZodType>(c: Context, schema: Schema): Promise<output<Schema>> {
  const text = await c.req.text();
  await turn(c.get("profile")?.id);
  let body: unknown;
  try {
    body = text === "" ? {} : JSON.parse(text);
  } catch {
    throw new Refusal(400, "validation_error", "The body is not JSON");
  }
  return schema.parse(body);
}

/** Longer than anything that is typed in the app. Longer bodies are refused, since they could fill the disk. */
const MOST_LETTERS = 20_000;

export async function readBody<Schema extends ZodType>(c: Context, schema: Schema): Promise<output<Schema>> {
  if ((await c.req.text()).length > MOST_LETTERS) throw new Refusal(413, "request_too_large_error");
  return readList(c, schema);
}
