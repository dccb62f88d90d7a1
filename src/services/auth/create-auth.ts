import type { BetterAuthClientOptions, BetterAuthClientPlugin } from "better-auth/client";
import { inferAdditionalFields, jwtClient, phoneNumberClient } from "better-auth/client/plugins";
import { createAuthClient } from "better-auth/react";
import { bounded } from "#/packages/core/with-timeout";
import { getLogger } from "#/src/foundation/logger";
import { installSignOutSequence, type SignOutOptions } from "#/src/foundation/sign-out";
import { readAuthCookie, readCachedSession, type SessionUser } from "./storage";

export interface AuthError {
  status?: number;
  code?: string;
  message?: string;
}

interface AuthSession {
  user: SessionUser;
  session: object;
}

/** The session-authentication client, as the app uses it. A request that never got an answer rejects. */
export interface AuthClient {
  /** Updates after sign-in, sign-out and refetch. */
  useSession(): { data: AuthSession | null; isPending: boolean; error: AuthError | null };
  getSession(): Promise<{ data: AuthSession | null; error: AuthError | null }>;
  /** "$sessionSignal" makes `useSession` ask again. */
  $store: { notify(signal: "$sessionSignal"): void };
  token(): Promise<{ data: { token: string } | null; error: AuthError | null }>;
  signOut(): Promise<unknown>;
  phoneNumber: {
    sendOtp(input: { phoneNumber: string }): Promise<{ error: AuthError | null }>;
    verify(input: { phoneNumber: string; code: string }): Promise<{
      data: { user?: SessionUser; isNewUser?: boolean } | null;
      error: AuthError | null;
    }>;
  };
  updateUser(input: { onboardingCompleted: true }): Promise<{ error: AuthError | null }>;
  deleteUser(): Promise<{ error: AuthError | null }>;
}

interface CreateAuthOptions {
  baseURL: string;
  fetchOptions?: BetterAuthClientOptions["fetchOptions"];
  onBeforeSignOut?: (options: SignOutOptions, hurry: AbortSignal) => Promise<void>;
  /** `complete` is false when the step before it failed. */
  onAfterSignOut?: (result: { complete: boolean }) => void | Promise<void>;
}

const SERVICE_SIGN_OUT_TIMEOUT_MS = 2_500;

const logger = getLogger("auth");

/** Without it, `getSession` would find a session that `useSession` knows nothing of. */
const sharedSessionPlugin = {
  id: "shared-session",
  atomListeners: [{ matcher: (path) => path === "/get-session", signal: "$sessionSignal" }],
} satisfies BetterAuthClientPlugin;

/** Builds the client and makes its sign-out the one that `signOut` runs. */
export function createAuth({
  baseURL,
  fetchOptions,
  onBeforeSignOut,
  onAfterSignOut,
}: CreateAuthOptions): AuthClient {
  const client = createAuthClient({
    baseURL,
    fetchOptions,
    plugins: [
      phoneNumberClient(),
      jwtClient(),
      sharedSessionPlugin,
      inferAdditionalFields({
        user: {
          onboardingCompleted: { type: "boolean" },
          isNewUser: { type: "boolean" },
          externalId: { type: "string" },
        },
      }),
    ],
  });

  // The stored session stands until the service answers, so nothing behaves as signed out at start.
  const cached = readAuthCookie() === "authenticated" ? readCachedSession() : null;
  const sessionAtom = client.$store.atoms.session;
  if (cached?.user && cached.session) {
    sessionAtom?.set({ ...sessionAtom.get(), data: cached, isPending: false });
  }

  installSignOutSequence(async (options, hurry) => {
    let failure: { error: unknown } | undefined;
    try {
      await onBeforeSignOut?.(options, hurry);
    } catch (error) {
      failure = { error };
    }
    // Without an answer the session still ends on this phone, so that is no failure of the sign-out.
    await bounded(
      (signal) => client.signOut({ fetchOptions: { signal } }),
      SERVICE_SIGN_OUT_TIMEOUT_MS,
      hurry,
    ).catch((error: unknown) => logger.warn("auth service sign-out failed", { error }));
    await onAfterSignOut?.({ complete: !failure });
    sessionAtom?.set({ ...sessionAtom.get(), data: null, error: null, isPending: false });
    client.$store.notify("$sessionSignal");
    if (failure) throw failure.error;
  });
  return client;
}
