import type { InspectionEvent } from "xstate";
import { getLogger } from "#/src/foundation/logger";
import { getFlowSessionId } from "./flow-session";

const logger = getLogger("onboarding-flow");

const stateText = (value: unknown) => (typeof value === "string" ? value : JSON.stringify(value));

/** Logs each change of step. Only the names of states and events are logged, not the user's answers. */
export function createOnboardingTransitionInspector() {
  let from: string | null = null;
  return {
    next(inspected: InspectionEvent): void {
      try {
        if (inspected.type !== "@xstate.snapshot" || !("value" in inspected.snapshot)) return;
        const to = stateText(inspected.snapshot.value);
        if (to === from) return;
        logger.info(`onboarding transition: from ${from ?? "(start)"} to ${to}`, {
          from,
          to,
          event: inspected.event?.type,
          flow_session_id: getFlowSessionId(),
        });
        from = to;
      } catch {
        // An error in the logging must not stop the registration.
      }
    },
  };
}
