import type { BetterFetchPlugin } from "better-auth/react";
import { clearJwtCache } from "#/src/api/jwt-cache";
import { finishRunningSignOut, signOut } from "#/src/foundation/sign-out";
import {
  authStorage,
  COOKIE_KEY,
  clearPendingSignOut,
  isSignOutPending,
  readCachedSession,
  readDataOwner,
  readSessionToken,
  saveSession,
} from "./storage";

const SESSION_COOKIE = "better-auth.session_token";

interface Listeners {
  onSignedIn: () => void;
  /** Called if the account was deleted, here or on another phone, while this phone still had its session. */
  onAccountDeleted: () => void;
}

/**
 * Keeps the session in the app's own store and sends its token as a bearer token. The library's plugin for
 * phones does nothing in a browser, and splits long records over several keys, which the first screen's
 * synchronous read could not follow.
 */
export const createSessionStorePlugin = ({ onSignedIn, onAccountDeleted }: Listeners): BetterFetchPlugin => ({
  id: "session-store",
  name: "Session store",
  hooks: {
    async onRequest(request) {
      if (isSignIn(request.url)) await leaveNothingOfTheLastUser();
      const token = readSessionToken();
      if (token) request.headers.set("authorization", `Bearer ${token}`);
      request.credentials = "omit";
    },
    async onSuccess({ request, response, data }) {
      const token = response.headers.get("set-auth-token");
      if (isSignIn(request.url)) {
        if (!data?.token) return;
        await leaveNothingToAnybodyBut(data.user.id);
        saveCookie(token ?? data.token);
        saveSession({ user: data.user, session: { token: data.token } });
        clearPendingSignOut();
        clearJwtCache();
        onSignedIn();
        return;
      }
      // The answer to a request of an earlier session must not bring that session back.
      if (!readSessionToken() || request.headers.get("authorization") !== `Bearer ${readSessionToken()}`)
        return;
      if (token) saveCookie(token);
      if (pathOf(request.url).endsWith("/get-session")) saveSession(data ?? {});
      if (pathOf(request.url).endsWith("/update-user")) {
        const cached = readCachedSession();
        saveSession({ ...cached, user: { ...cached?.user, ...JSON.parse(request.body) } });
      }
    },
    onError({ request, error }) {
      if (error.code !== "ACCOUNT_DELETED") return;
      const token = readSessionToken();
      // Without a stored token, the refused one was removed meanwhile. Another stored token is that of the next user.
      if (!token || request.headers.get("authorization") === `Bearer ${token}`) onAccountDeleted();
    },
  },
});

const pathOf = (url: string | URL) => new URL(url).pathname;
const isSignIn = (url: string | URL) => pathOf(url).endsWith("/phone-number/verify");

/** A sign-out that is still running, or that an earlier start left unfinished, ends before the next sign-in. */
async function leaveNothingOfTheLastUser(): Promise<void> {
  if (isSignOutPending()) signOut().catch(() => {});
  await finishRunningSignOut();
}

/** Removes the data of another user. They stay on the phone if the service ends a session, for that user's return. */
async function leaveNothingToAnybodyBut(userId: string): Promise<void> {
  const owner = readDataOwner();
  if (owner === undefined || owner === userId) return;
  signOut({ preserveStatus: true, skipDeviceSignOut: true }).catch(() => {});
  await finishRunningSignOut();
}

function saveCookie(value: string): void {
  authStorage.set(COOKIE_KEY, JSON.stringify({ [SESSION_COOKIE]: { value, expires: null } }));
}
