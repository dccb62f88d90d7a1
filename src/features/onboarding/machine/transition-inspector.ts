import type { InspectionEvent } from "xstate";
import { getLogger } from "#/src/foundation/logger";
import { getFlowSessionId } from "./flow-session";

const logger = getLogger("onboarding-flow");

const stateText = (value: unknown) => (typeof value === "string" ? value : JSON.stringify(value));

/** Logs each change of step, by the names of the states and of the event only. */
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
        // A log must never stop a registration.
      }
    },
  };
}
