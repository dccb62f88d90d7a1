/*
 * Decides whether the onboarding screens or the app are shown. A store holds the sign-in status
 * and whether onboarding is complete; it starts from what storage remembers, and the provider then
 * corrects it with each answer about the session. Other code can change it directly through the
 * actions, as the sign-out and the migration do. The provider must be mounted inside the one that
 * supplies the session, or the store stays at its starting values.
 */
import { type ReactNode, useEffect } from "react";
import { create } from "zustand";
import { withDevtools } from "#/src/foundation/debug";
import { getLogger, type Logger } from "#/src/foundation/logger";
import { shouldBlockOnboardingPromotion } from "./onboarding-gate";
import { useSession } from "./session";
import { isSignOutPending, readAuthCookie, readCachedOnboardingCompleted } from "./storage";

type AuthRoutingStatus = "unauthed" | "authed" | "deleting-account";
type RouteGroup = "onboarding" | "app";

interface AuthRoutingState {
  status: AuthRoutingStatus;
  /**
   * Has a meaning only while the status isn't "unauthed"; `markUnauthed` leaves the old value in
   * place.
   */
  onboarded: boolean;
  actions: {
    markAuthed(onboarded: boolean): void;
    markUnauthed(): void;
    markDeletingAccount(): void;
  };
}

interface AuthRoutingOptions {
  logger: Logger;
  unauthenticatedRouteGroup: RouteGroup;
  initialOnboarded: boolean;
  /**
   * Asked only for a user who has completed onboarding; false leaves the store as it is.
   */
  canPromoteToAuthed(): boolean;
  /**
   * Asked for every user that the session reports; true keeps any of them from being marked as
   * signed in.
   */
  suppressSessionPromotion(): boolean;
}

/**
 * Takes its starting values and gates as arguments, so that tests can build separate instances
 * without touching storage.
 */
export function createAuthRouting(initialStatus: AuthRoutingStatus, options: AuthRoutingOptions) {
  const { logger } = options;
  logger.info(`auth-routing: init status=${initialStatus}`);

  const useAuthRoutingStore = create<AuthRoutingState>()(
    withDevtools(
      (set) => ({
        status: initialStatus,
        onboarded: options.initialOnboarded,
        actions: {
          markAuthed: (onboarded) => set({ status: "authed", onboarded }),
          markUnauthed: () => set({ status: "unauthed" }),
          markDeletingAccount: () => set({ status: "deleting-account" }),
        },
      }),
      { name: "AuthRoutingStore" },
    ),
  );
  const authRoutingActions = useAuthRoutingStore.getState().actions;

  useAuthRoutingStore.subscribe(({ status, onboarded }, previous) => {
    // A change of `onboarded` alone, such as from "authed false" to "authed true", isn't logged
    // here.
    if (status === previous.status) return;
    logger.info(`auth-routing: ${previous.status} → ${status} (onboarded=${onboarded})`);
  });

  // biome-ignore lint/correctness/noComponentHookFactories: built once, when this module loads
  function useRouteGroup(): RouteGroup {
    return useAuthRoutingStore(({ status, onboarded }) => {
      // The status comes first because `onboarded` may still be true from the user before.
      // "deleting-account" falls through to the flag, so the screens don't change while the
      // account is being deleted.
      if (status === "unauthed") return options.unauthenticatedRouteGroup;
      return onboarded ? "app" : "onboarding";
    });
  }

  // biome-ignore lint/correctness/noComponentHookFactories: built once, when this module loads
  function AuthRoutingProvider({ children }: { children: ReactNode }) {
    const { user, error, isLoading } = useSession();

    useEffect(() => {
      logger.debug(
        `useSession fire: isLoading=${isLoading} user=${user ? "<present>" : "null"} ` +
          `error.status=${error?.status} error.message=${error?.message}`,
      );
      // Only a 401 proves that the session is gone. While loading, after a 500 or without an
      // answer, the status stays, so a user who is offline isn't sent to the sign-in.
      if (!user) {
        // For a deleted account, `leaveDeletedAccount` signs out and tells the user why.
        if (error?.status !== 401 || error.code === "ACCOUNT_DELETED") return;
        logger.info("auth-routing: useSession returned 401 — markUnauthed");
        authRoutingActions.markUnauthed();
        return;
      }
      // Until the service has ended the session it may still report the user, and marking them as
      // signed in would undo the sign-out's `markUnauthed`.
      if (options.suppressSessionPromotion()) {
        logger.debug("auth-routing: skipping markAuthed — suppressSessionPromotion=true");
        return;
      }
      const onboarded = Boolean(user.onboardingCompleted);
      // A user with onboarding still to do passes, since "authed false" shows the onboarding
      // screens anyway. The gate's opening doesn't run this effect again; a change of user, error
      // or loading state does.
      if (onboarded && !options.canPromoteToAuthed()) {
        logger.debug("auth-routing: skipping markAuthed(true) — canPromoteToAuthed=false");
        return;
      }
      logger.debug(`auth-routing: markAuthed(onboarded=${onboarded})`);
      authRoutingActions.markAuthed(onboarded);
    }, [user, error, isLoading]);

    return children;
  }

  return { useAuthRoutingStore, authRoutingActions, AuthRoutingProvider, useRouteGroup };
}

function boot() {
  const logger = getLogger("auth-routing");
  const cookie = readAuthCookie();
  const cached = readCachedOnboardingCompleted();
  const status = cookie === "authenticated" ? "authed" : "unauthed";
  // Needs both: with the cookie but no cached flag the start is "authed false", which shows
  // onboarding until the session's answer says otherwise.
  const initialOnboarded = status === "authed" && cached === true;
  logger.info(
    `boot: readAuthCookie=${cookie} cachedOnboarded=${cached} → initialStatus=${status} initialOnboarded=${initialOnboarded}`,
  );
  return createAuthRouting(status, {
    logger,
    unauthenticatedRouteGroup: "onboarding",
    initialOnboarded,
    // Both gates are functions, so each run of the effect reads the present state and not the one
    // at start.
    canPromoteToAuthed: () => !shouldBlockOnboardingPromotion(),
    suppressSessionPromotion: isSignOutPending,
  });
}

/**
 * Runs on import and reads storage synchronously, so the first render already has a route.
 * Importing this module elsewhere gives the same store.
 */
export const { useAuthRoutingStore, authRoutingActions, AuthRoutingProvider, useRouteGroup } = boot();
