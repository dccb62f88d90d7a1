import { openKeyValue } from "#/src/platform/key-value";

const AUTH_STORAGE_ID = "mavu.auth.session";
const AUTH_STORAGE_PREFIX = "mavu-auth";
export const COOKIE_KEY = `${AUTH_STORAGE_PREFIX}_cookie`;
export const SESSION_DATA_KEY = `${AUTH_STORAGE_PREFIX}_session_data`;
export const BEARER_TOKEN_KEY = `${AUTH_STORAGE_PREFIX}_bearer_session_token`;
export const SIGN_OUT_PENDING_KEY = `${AUTH_STORAGE_PREFIX}_sign_out_pending`;
/** Like the user's data, it stays stored if the service ends the session. */
const DATA_OWNER_KEY = `${AUTH_STORAGE_PREFIX}_data_owner`;

export interface SessionUser {
  id: string;
  email?: string;
  onboardingCompleted?: boolean;
  isNewUser?: boolean;
  /** The backend's id of this user. */
  externalId?: string;
}

interface CachedSession {
  user?: SessionUser;
  session?: Record<string, unknown>;
}

export const authStorage = openKeyValue(AUTH_STORAGE_ID);

/** Whether a session is stored, read without a network answer so that the first screen is the right one. */
export function readAuthCookie(): "authenticated" | "unauthenticated" {
  if (isSignOutPending()) return "unauthenticated";
  if (readBearerSessionToken() && readCachedSession()?.user) return "authenticated";
  return sessionCookie() ? "authenticated" : "unauthenticated";
}

/** The session's token: the auth service's own, else the one taken over from a former install. */
export function readSessionToken(): string | null {
  const value = sessionCookie()?.[1]?.value;
  return typeof value === "string" ? value : readBearerSessionToken();
}

function sessionCookie(): [string, { value?: unknown } | null] | undefined {
  const cookies = readJson<Record<string, { value?: unknown } | null>>(COOKIE_KEY) ?? {};
  return Object.entries(cookies).find(([name]) => name.includes("session_token"));
}

export function readCachedOnboardingCompleted(): boolean | null {
  const completed: unknown = readCachedSession()?.user?.onboardingCompleted;
  return typeof completed === "boolean" ? completed : null;
}

/** The id of the signed-in user; undefined once a sign-out has begun. */
export const readSessionUserId = (): string | undefined =>
  readAuthCookie() === "authenticated" ? readCachedSession()?.user?.id : undefined;

export function readCachedSession(): CachedSession | null {
  return readJson(SESSION_DATA_KEY);
}

export function saveSession(session: CachedSession): void {
  authStorage.set(SESSION_DATA_KEY, JSON.stringify(session));
  if (session.user) authStorage.set(DATA_OWNER_KEY, session.user.id);
}

/** The id of the user whose data this phone stores, signed in or not. */
export const readDataOwner = (): string | undefined =>
  readString(DATA_OWNER_KEY) ?? readCachedSession()?.user?.id;

export function markSignOutPending(): void {
  try {
    authStorage.set(SIGN_OUT_PENDING_KEY, "true");
  } catch {}
}

export function isSignOutPending(): boolean {
  return Boolean(readString(SIGN_OUT_PENDING_KEY));
}

export function clearPendingSignOut(): void {
  try {
    authStorage.remove(SIGN_OUT_PENDING_KEY);
  } catch {}
}

/** With `keepPending`, the next start runs the sign-out again. */
export function clearAuthStorage({ keepPending = false } = {}): void {
  try {
    authStorage.remove(COOKIE_KEY);
    authStorage.remove(SESSION_DATA_KEY);
    authStorage.remove(BEARER_TOKEN_KEY);
    if (keepPending) return;
    authStorage.remove(DATA_OWNER_KEY);
    authStorage.remove(SIGN_OUT_PENDING_KEY);
  } catch {}
}

export function readBearerSessionToken(): string | null {
  return readString(BEARER_TOKEN_KEY)?.trim() || null;
}

export function setBearerSessionToken(token: string): void {
  const trimmed = token.trim();
  if (trimmed) authStorage.set(BEARER_TOKEN_KEY, trimmed);
}

export function clearBearerSessionToken(): void {
  try {
    authStorage.remove(BEARER_TOKEN_KEY);
  } catch {}
}

function readString(key: string): string | undefined {
  try {
    return authStorage.getString(key);
  } catch {
    return undefined;
  }
}

/** An unreadable record counts as absent. */
function readJson<T extends object>(key: string): T | null {
  try {
    const value: unknown = JSON.parse(readString(key) || "null");
    return typeof value === "object" ? (value as T | null) : null;
  } catch {
    return null;
  }
}
