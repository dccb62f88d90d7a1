/*
 * Checks a phone code with the server and then loads the user, and turns both into one outcome for
 * the screen. `pass` runs `checkCode` first and `loadServerContext` only after an accepted code,
 * and reports the start, stall, success or failure of the two steps. One watchdog serves both
 * steps, so the first has to stop it before the second uses it. Refs hold what must outlast a
 * render: the count of attempts, the accepted code and whether the screen is open. After the long
 * waits `isAwaited` is asked, so that a closed screen gets undefined instead of an outcome.
 */
import { t } from "@lingui/core/macro";
import { useEffect, useRef, useState } from "react";
import type { User } from "#/src/api/types";
import { getLogger } from "#/src/foundation/logger";
import { isCodeRefused } from "../../auth/auth-errors";
import { type PhoneOtpResult, useAuthFlow } from "../../auth/auth-flow";
import { getFlowSessionId } from "../../machine/flow-session";
import { deriveResumeContext } from "../../machine/resume-context";
import type { OnboardingServerContext } from "../../machine/types";
import { StepWatchdog, useOnboardingObservability } from "../observability";
import { useOnboardingUserMutation } from "../user-mutation";
import { classifyEnsureUserError, loadUser, STALL_TIMEOUT_MS } from "./load-user";

const logger = getLogger("onboarding-otp");

/**
 * `mayRetry` tells whether the same code is worth sending again, and `errorCode` lets the caller
 * recognise the parts of a long code.
 */
type GateOutcome =
  | { passed: true; isOnboarded: boolean; serverContext: OnboardingServerContext }
  /** `error` is the text to show, if any. */
  | { passed: false; error?: string; mayRetry: boolean; errorCode?: string };

/**
 * Returns a function that gives the milliseconds since this call: started at 5000 and read at
 * 5300, it gives 300. It can be read several times, for a stall and again at the end.
 */
function startClock(): () => number {
  const startedAt = Date.now();
  return () => Date.now() - startedAt;
}

/** Verifies a code and loads the user's answers from the server. `pass` answers undefined if the screen was closed. */
export function useSignInGate() {
  const { countryCode, fullPhone, verifyOtp } = useAuthFlow();
  const { trackStep } = useOnboardingObservability();
  const { mutateAsync: saveUser } = useOnboardingUserMutation();
  // The initializer function runs once, so the same watchdog lives as long as the component.
  const [watchdog] = useState(() => new StepWatchdog());
  // Counts the calls of `pass`, including a retry that doesn't send the code again.
  const attempts = useRef(0);
  /** A code that was accepted. It can't be used twice, so if loading the user fails, a retry doesn't send it again. */
  const accepted = useRef<{ code: string; result: PhoneOtpResult }>(undefined);
  const isOpen = useRef(false);

  // The flag is set here and not just as the ref's first value, because React can run the cleanup
  // and then the effect again, as Strict Mode does in development. Stopping the watchdog keeps a
  // closed screen from reporting a stall.
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
      watchdog.stop();
    };
  }, [watchdog]);

  // Fills in the country only if the user has none and one is known here. A failure is logged and
  // not thrown, so it can't turn an accepted code into a failed sign-in.
  const saveMissingCountry = async (user: User) => {
    if (user.country_code || !countryCode) return;
    try {
      await saveUser({ body: { country_code: countryCode } });
    } catch (error) {
      logger.warn("backfill country_code on user record failed", { error });
    }
  };

  const loadServerContext = async (attempt_number: number, elapsed: () => number) => {
    const step = "ensure_user";
    const details = { flow_session_id: getFlowSessionId(), step, attempt_number };
    trackStep({ event: "started", step });
    // The callback runs on a stall. It answers false and reports nothing if the screen is closed
    // by then.
    const { user, recovered } = await loadUser(watchdog, () => {
      if (!isOpen.current) return false;
      trackStep({ event: "stalled", step, elapsed_ms: elapsed(), active_state: "otp" });
      logger.warn("otp gate stalled during ensureUser", details);
      logger.warn("otp gate recovering stalled ensureUser with fresh user fetch", details);
      return true;
    });
    if (recovered) logger.info("otp gate recovered after ensureUser stall", details);
    await saveMissingCountry(user);
    return deriveResumeContext(user, { revokedNumberMode: "restart" });
  };

  /** Whether the screen is still open. If not, this is logged. */
  const isAwaited = (step: string, moment: string): boolean => {
    if (!isOpen.current) {
      logger.warn(`otp gate aborted: unmounted ${moment}`, { flow_session_id: getFlowSessionId(), step });
    }
    return isOpen.current;
  };

  const checkCode = async (code: string, attempt_number: number): Promise<PhoneOtpResult | undefined> => {
    // Nothing is sent or tracked for a code that was accepted before. Another code doesn't match
    // and goes through the full check.
    if (accepted.current?.code === code) return accepted.current.result;
    const elapsed = startClock();
    const step = "otp_verify";
    trackStep({ event: "started", step, attempt_number });
    // A stall is only reported here: the request isn't cancelled, and its answer still counts when
    // it comes.
    watchdog.start(STALL_TIMEOUT_MS, () => {
      trackStep({ event: "stalled", step, elapsed_ms: elapsed(), active_state: "otp" });
      const flow_session_id = getFlowSessionId();
      logger.warn("otp gate stalled during verifyOtp", { flow_session_id, step, attempt_number });
    });
    const result = await verifyOtp(fullPhone, code);
    watchdog.stop();
    // Comes before the result is stored or tracked, so an answer for a closed screen leaves only
    // the log line.
    if (!isAwaited(step, "after verifyOtp")) return;

    const outcome = { step, duration_ms: elapsed(), attempt_number } as const;
    if (result.success) {
      accepted.current = { code, result };
      trackStep({ ...outcome, event: "completed" });
    } else {
      const { failureResult = "unknown", errorCode } = result;
      trackStep({ ...outcome, event: "failed", result: failureResult, error_code: errorCode });
    }
    return result;
  };

  const pass = async (code: string): Promise<GateOutcome | undefined> => {
    // Incremented before use, so the first attempt is number 1.
    const attempt_number = ++attempts.current;
    const result = await checkCode(code, attempt_number);
    if (!result) return;
    if (!result.success) {
      const { error, errorCode, failureResult } = result;
      // After a refusal the user needs another code. Any other failure leaves the code usable, so
      // a retry is offered.
      return { passed: false, error, errorCode, mayRetry: !isCodeRefused(failureResult) };
    }

    // A clock of its own, so that the time for loading the user doesn't include the code check.
    const sinceUser = startClock();
    let serverContext: OnboardingServerContext;
    try {
      serverContext = await loadServerContext(attempt_number, sinceUser);
    } catch (error) {
      logger.error("ensureUser failed after OTP verify", { flow_session_id: getFlowSessionId(), error });
      const failure = { result: classifyEnsureUserError(error), duration_ms: sinceUser() };
      trackStep({ event: "failed", step: "ensure_user", ...failure });
      // The failure is logged and tracked even if the screen was closed. Only the message is held
      // back.
      if (!isAwaited("ensure_user", "after ensureUser rejection")) return;
      const message = t`We couldn't finish verifying your account. Please try again.`;
      // A retry with the same code finds it in `accepted`, so only the loading of the user is
      // repeated.
      return { passed: false, error: message, mayRetry: true };
    }
    trackStep({ event: "completed", step: "ensure_user", duration_ms: sinceUser() });
    if (!isAwaited("ensure_user", "before advancing")) return;
    // The comparison with true makes a missing user or a missing flag count as not onboarded.
    return { passed: true, isOnboarded: result.user?.onboardingCompleted === true, serverContext };
  };

  return { pass, isAwaited };
}
