import { wait } from "#/packages/core/wait";
import { withTimeout } from "#/packages/core/with-timeout";
import { type CallForwardingAction, getBaseCallForwardingAction } from "../flow/actions";
import { CALL_FORWARDING_VERIFY_CONNECTION_MOCK_KEY, resolveMockedOutcome } from "../flow/debug-mocks";
import { logger } from "../logger";

const VERIFY_REQUEST_BUDGET_MS = 30_000;
const VERIFY_REQUEST_ATTEMPT_TIMEOUT_MS = 10_000;
const VERIFY_REQUEST_RETRY_DELAY_MS = 2000;
const VERIFICATION_POLL_WINDOW_MS = 30_000;
/** Shorter, since some backends learn only from the app that the forwarding has ended, and never report it. */
const SWITCH_OFF_POLL_WINDOW_MS = 10_000;
const VERIFICATION_POLL_TIMEOUT_MS = 5000;
const VERIFICATION_POLL_INTERVAL_MS = 1000;

/** What the backend knows of the forwarding. */
export interface ForwardingStatus {
  /** True once a check has found it working. */
  enabled: boolean | null | undefined;
  /** Changes each time the backend ends or rejects a forwarding. */
  endedAt: string | null | undefined;
}

export interface VerificationContext {
  /** False once the user has left. */
  isActive(): boolean;
  requestVerification(): Promise<unknown>;
  /** Without data, or failed, where nothing could be read now. */
  refetchStatus(): Promise<{ data?: ForwardingStatus }>;
}

const request = ({ requestVerification }: Pick<VerificationContext, "requestVerification">) =>
  withTimeout(
    requestVerification(),
    VERIFY_REQUEST_ATTEMPT_TIMEOUT_MS,
    "call-forwarding verify request timed out",
  );

/** Whether the backend took the request for a check. */
async function deliverVerificationRequest(
  context: Omit<VerificationContext, "refetchStatus">,
): Promise<boolean> {
  const deadline = Date.now() + VERIFY_REQUEST_BUDGET_MS;
  while (context.isActive() && Date.now() < deadline) {
    try {
      await request(context);
      return true;
    } catch (error) {
      logger.warn("call-forwarding verify request attempt failed", { error });
      await wait(VERIFY_REQUEST_RETRY_DELAY_MS);
    }
  }
  return false;
}

/**
 * Whether the backend confirms the change in time. Switching off also counts as confirmed where the backend answers but
 * reports no end: it may learn of that only from the app.
 */
async function pollCallForwardingEnabled(
  { isActive, refetchStatus }: Omit<VerificationContext, "requestVerification">,
  action: CallForwardingAction,
): Promise<boolean> {
  const isEnabling = getBaseCallForwardingAction(action) === "enable";
  const deadline = Date.now() + (isEnabling ? VERIFICATION_POLL_WINDOW_MS : SWITCH_OFF_POLL_WINDOW_MS);
  let hasRead = false;
  let baseline: string | undefined;
  if (!isActive()) return false;
  for (let remaining = deadline - Date.now(); remaining > 0; remaining = deadline - Date.now()) {
    const { data: status } = await withTimeout(
      refetchStatus(),
      Math.min(VERIFICATION_POLL_TIMEOUT_MS, remaining),
      "call-forwarding settings poll timed out",
    ).catch((): { data?: ForwardingStatus } => ({}));
    if (status && Boolean(status.enabled) === isEnabling) return true;
    hasRead ||= status !== undefined;
    if (status && isEnabling) {
      const { endedAt } = status;
      if (baseline !== undefined && endedAt !== baseline) {
        logger.warn("call-forwarding verification rejected by backend", {
          action,
          baseline_ended_at: baseline,
          ended_at: endedAt,
        });
        return false;
      }
      baseline ??= endedAt ?? undefined;
    }
    await wait(Math.min(VERIFICATION_POLL_INTERVAL_MS, Math.max(deadline - Date.now(), 0)));
    if (!isActive()) return false;
  }
  if (hasRead && !isEnabling) return true;
  logger.warn("call-forwarding verification window timed out", { action });
  return false;
}

/** Asks for a check and waits for its result. If the request fails, only switching on may still be confirmed. */
export async function runCallForwardingVerification(
  context: VerificationContext,
  action: CallForwardingAction,
): Promise<boolean> {
  const isDelivered = await deliverVerificationRequest(context);
  if (context.isActive() && !isDelivered)
    logger.warn("call-forwarding verify request not delivered within budget", { action });
  const isEnabling = getBaseCallForwardingAction(action) === "enable";
  return (isDelivered || isEnabling) && pollCallForwardingEnabled(context, action);
}

/** Checks once whether the user's forwarding still works; "failure" means that it couldn't be checked. */
export async function runVerifyConnectionVerification(
  context: Omit<VerificationContext, "isActive">,
): Promise<"success" | "no-longer-linked" | "failure"> {
  const mocked = await resolveMockedOutcome(CALL_FORWARDING_VERIFY_CONNECTION_MOCK_KEY);
  if (mocked) return mocked === "success" ? mocked : "no-longer-linked";
  try {
    await request(context);
    const { data: status } = await withTimeout(
      context.refetchStatus(),
      VERIFICATION_POLL_TIMEOUT_MS,
      "call-forwarding settings refetch timed out",
    );
    if (!status) return "failure";
    return status.enabled ? "success" : "no-longer-linked";
  } catch (error) {
    logger.warn("call-forwarding verify-connection request failed", { error });
    return "failure";
  }
}
