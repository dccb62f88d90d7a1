import { useEffect, useEffectEvent, useRef } from "react";
import { getLogger } from "#/src/foundation/logger";
import { useSignOut } from "#/src/foundation/sign-out";
import { authRoutingActions, useAuthRoutingStore } from "#/src/services/auth/routing";
import { OnboardingFlow, useController } from "../machine/flow";

const logger = getLogger("onboarding-completion");

/** At the end of a registration, opens the app, or signs the user out if they gave up or joined the waitlist. */
export function CompletionWatcher() {
  const { snapshot, subscribe } = useController();
  const signOut = useSignOut();
  const isHandled = useRef(false);

  const watch = useEffectEvent(({ status, context: { completionReason } }: ReturnType<typeof snapshot>) => {
    if (completionReason === null) isHandled.current = false;
    if (isHandled.current) return;

    if (completionReason === "abandoned" || completionReason === "waitlisted") {
      isHandled.current = true;
      try {
        OnboardingFlow.clearPersistence();
      } catch {
        // Ignored, since the sign-out also removes the stored progress.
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
  });

  // Subscribed and not read at each render, since this component is removed when the registration ends.
  useEffect(() => {
    watch(snapshot());
    return subscribe((next) => watch(next));
  }, [snapshot, subscribe]);

  return null;
}
