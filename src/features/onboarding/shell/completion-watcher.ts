import { useEffect, useRef } from "react";
import { getLogger } from "#/src/foundation/logger";
import { useSignOut } from "#/src/foundation/sign-out";
import { authRoutingActions, useAuthRoutingStore } from "#/src/services/auth/routing";
import { OnboardingFlow, useSnapshot } from "../machine/flow";

const logger = getLogger("onboarding-completion");

/** Turns the end of a registration into the signed-in app, or into a sign-out. */
export function CompletionWatcher() {
  const { status, completionReason } = useSnapshot(({ status, context }) => ({
    status,
    completionReason: context.completionReason,
  }));
  const signOut = useSignOut();
  const isHandled = useRef(false);

  useEffect(() => {
    if (completionReason === null) isHandled.current = false;
    if (isHandled.current) return;

    if (completionReason === "abandoned" || completionReason === "waitlisted") {
      isHandled.current = true;
      try {
        OnboardingFlow.clearPersistence();
      } catch {
        // The sign-out removes the stored progress once more.
      }
      signOut().catch((error) =>
        logger.warn("Background signOut failed during onboarding rewind", { error }),
      );
      return;
    }

    if (status === "done" && completionReason === "success") {
      isHandled.current = true;
      logger.info("completion watcher observed successful terminal state", { completionReason, status });
      authRoutingActions.markAuthed(true);
      const { onboarded, status: routingStatus } = useAuthRoutingStore.getState();
      logger.info("completion watcher marked auth routing onboarded", { onboarded, status: routingStatus });
    }
  }, [status, completionReason, signOut]);

  return null;
}
