import { askTwice } from "#/packages/core/ask-twice";
import { getLogger } from "#/src/foundation/logger";

const NEGATIVE_TTL_MS = 5_000;
const EXPIRY_MARGIN_MS = 60_000;
const UNREADABLE_TOKEN_TTL_MS = 1_800_000;

export interface AuthTokenAnswer {
  data: { token?: string } | null;
  error: { status?: number } | null;
}

interface JwtCacheEntry {
  /** Absent after a failed fetch. */
  token?: string;
  fetchedAt: number;
}

const logger = getLogger("jwt-cache");

let fetchAuthToken: (() => Promise<AuthTokenAnswer>) | undefined;
let deadSessionHandler: (() => void) | undefined;
let deadSessionFired = false;
let entry: JwtCacheEntry | undefined;
let inFlight: Promise<string | undefined> | undefined;
let generation = 0;

export function registerAuthTokenFn(fn: () => Promise<AuthTokenAnswer>): void {
  fetchAuthToken = fn;
}

/** The handler is called once, then not again until `resetDeadSessionSignOutFlag` re-arms it. */
export function registerDeadSessionHandler(handler: () => void): void {
  deadSessionHandler = handler;
}

export function resetDeadSessionSignOutFlag(): void {
  deadSessionFired = false;
}

/** Forgets the token. A fetch that is still running then gives no token and stores none. */
export function clearJwtCache(): void {
  entry = undefined;
  inFlight = undefined;
  generation++;
}

/** Lets the next `getJwt` fetch a token at once, which otherwise waits for some seconds after a failure. */
export function forgetFailedFetch(): void {
  if (!entry?.token) entry = undefined;
}

/** The signed-in user's token for the backend, or nothing when none can be had. Never rejects. */
export async function getJwt(): Promise<string | undefined> {
  if (entry && isCacheFresh(entry)) return entry.token;
  if (inFlight) return inFlight;
  const fetching = fetchToken();
  inFlight = fetching;
  const token = await fetching;
  if (inFlight === fetching) inFlight = undefined;
  return token;
}

async function fetchToken(): Promise<string | undefined> {
  const startedIn = generation;
  const remember = (token?: string) => {
    entry = { token, fetchedAt: Date.now() };
  };
  // Called before `registerAuthTokenFn`: not remembered as a failure, so that the next call fetches a token.
  if (!fetchAuthToken) return undefined;
  try {
    // Asked twice because all other requests wait for the token, and so does a call that the user starts.
    const { data, error } = await askTwice(fetchAuthToken);
    if (generation !== startedIn) return undefined;
    if (!error && data?.token) {
      remember(data.token);
      return data.token;
    }
    remember();
    notifyDeadSession(error);
  } catch (error) {
    if (generation !== startedIn) return undefined;
    remember();
    logger.warn("fetchToken failed", { error });
    notifyDeadSession(error);
  }
  return undefined;
}

function notifyDeadSession(error: unknown): void {
  const status = (error as { status?: unknown } | null | undefined)?.status;
  if (status !== 401 || deadSessionFired || !deadSessionHandler) return;
  deadSessionFired = true;
  logger.warn("token endpoint 401 — invoking dead-session handler");
  try {
    deadSessionHandler();
  } catch (thrown) {
    logger.error("dead-session handler threw", { error: thrown });
  }
}

function isCacheFresh({ token, fetchedAt }: JwtCacheEntry): boolean {
  const now = Date.now();
  if (!token) return now - fetchedAt < NEGATIVE_TTL_MS;
  const expiresAt = decodeExpMs(token);
  return expiresAt === undefined
    ? now - fetchedAt < UNREADABLE_TOKEN_TTL_MS
    : now < expiresAt - EXPIRY_MARGIN_MS;
}

function decodeExpMs(token: string): number | undefined {
  const parts = token.split(".");
  if (parts.length !== 3) return undefined;
  try {
    const { exp } = JSON.parse(atob(base64urlToBase64(parts[1] ?? "")));
    return typeof exp === "number" ? exp * 1000 : undefined;
  } catch {
    return undefined;
  }
}

function base64urlToBase64(text: string): string {
  const base64 = text.replaceAll("-", "+").replaceAll("_", "/");
  return base64.padEnd(Math.ceil(base64.length / 4) * 4, "=");
}
