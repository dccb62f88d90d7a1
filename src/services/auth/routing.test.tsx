// @vitest-environment jsdom
import { renderHook } from "@testing-library/react";
import { expect, test } from "vitest";
import { getLogger } from "#/src/foundation/logger";
import type { AuthClient } from "./create-auth";
import { createAuthRouting } from "./routing";
import { AuthProvider } from "./session";

type Session = ReturnType<AuthClient["useSession"]>;

/**
 * Stands for a finished request that found nobody; each case changes just the fields it is about.
 */
const answer = (changes: Partial<Session>): Session => ({
  data: null,
  isPending: false,
  error: null,
  ...changes,
});
/**
 * Without an argument the field is undefined, which routing must treat like false.
 */
const user = (onboardingCompleted?: boolean) =>
  answer({ data: { user: { id: "1", onboardingCompleted }, session: {} } });

// Each row gives the session's answer, the circumstances, the expected status with its `onboarded`
// flag, and the screens shown. Rows start from "authed true" unless `from` says otherwise, so the
// first two prove that nothing changed. The promotion rows start from "unauthed", since a skipped
// promotion would otherwise look the same as a successful one.
test.each([
  ["no answer yet", answer({ isPending: true }), {}, "authed true", "app"],
  ["a server fault", answer({ error: { status: 500 } }), {}, "authed true", "app"],
  ["a refused session", answer({ error: { status: 401 } }), {}, "unauthed true", "onboarding"],
  ["a user still to be registered", user(false), {}, "authed false", "onboarding"],
  ["the same during onboarding", user(), { inOnboarding: true }, "authed false", "onboarding"],
  ["a registered user", user(true), { from: "unauthed" as const }, "authed true", "app"],
  [
    "a registered user during onboarding",
    user(true),
    { from: "unauthed" as const, inOnboarding: true },
    "unauthed true",
    "onboarding",
  ],
  [
    "a user whose sign-out is running",
    user(true),
    { from: "unauthed" as const, signingOut: true },
    "unauthed true",
    "onboarding",
  ],
])(
  "the session reports %s",
  (_case, session, {
    from = "authed",
    inOnboarding,
    signingOut,
  }: {
    from?: "authed" | "unauthed";
    inOnboarding?: boolean;
    signingOut?: boolean;
  }, expected, group) => {
    // Every case builds its own store, so no status carries over from the row before. The flag
    // starts as true, and "unauthed true" shows that signing out changes the status alone.
    const routing = createAuthRouting(from, {
      logger: getLogger("test"),
      unauthenticatedRouteGroup: "onboarding",
      initialOnboarded: true,
      // "The same during onboarding" still ends as "authed false": this gate holds back only users
      // who have completed onboarding.
      canPromoteToAuthed: () => !inOnboarding,
      suppressSessionPromotion: () => Boolean(signingOut),
    });
    // Only `useSession` is there, because routing reads nothing else from the client.
    const client = { useSession: () => session } as AuthClient;
    const { result } = renderHook(routing.useRouteGroup, {
      wrapper: ({ children }) => (
        <AuthProvider client={client}>
          <routing.AuthRoutingProvider>{children}</routing.AuthRoutingProvider>
        </AuthProvider>
      ),
    });
    // `renderHook` has run the provider's effect by the time it returns, so the store can be read
    // without waiting.
    const { status, onboarded } = routing.useAuthRoutingStore.getState();
    expect(`${status} ${onboarded}`).toBe(expected);
    expect(result.current).toBe(group);
  },
);
