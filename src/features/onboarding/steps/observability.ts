import { useAnalytics } from "#/src/analytics/provider";
import { getLogger } from "#/src/foundation/logger";
import { getFlowSessionId } from "../machine/flow-session";

const logger = getLogger("onboarding");

type StepReport = { step: "otp_send" | "otp_verify" | "ensure_user" } & (
  | { event: "started"; attempt_number?: number }
  | { event: "completed"; duration_ms: number; attempt_number?: number }
  | { event: "failed"; result: string; duration_ms: number; attempt_number?: number; error_code?: string }
  | { event: "stalled"; elapsed_ms: number; active_state: "otp" }
);

const LOG_LEVELS = { started: "info", completed: "info", failed: "warn", stalled: "error" } as const;

/** Reports to the analytics and to the log how a step of the sign-in went. */
export function useOnboardingObservability() {
  const analytics = useAnalytics();

  const trackStep = (report: StepReport): void => {
    const { event, ...details } = report;
    const fields = { ...details, flow_session_id: getFlowSessionId() };
    void analytics.track(`onboarding_step_${event}`, fields);
    const result = report.event === "failed" ? ` (${report.result})` : "";
    logger[LOG_LEVELS[event]](`onboarding step ${event}: ${report.step}${result}`, fields);
  };

  return { trackStep };
}

/** Calls back if a step takes too long. It watches one step at a time. */
export class StepWatchdog {
  private timer: ReturnType<typeof setTimeout> | undefined;

  start(timeoutMs: number, onStall: () => void): void {
    this.stop();
    this.timer = setTimeout(() => {
      this.timer = undefined;
      onStall();
    }, timeoutMs);
  }

  stop(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
  }
}
