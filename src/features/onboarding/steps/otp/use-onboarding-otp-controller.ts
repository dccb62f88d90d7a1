/*
 * Holds the state of the code entry screen and decides what follows a verified code. Text from the
 * field enters through `handleCodeChange`, which keeps the digits and, once there are `OTP_LENGTH`
 * of them, hands them to `verify`. That awaits `gate.pass` and then shows a fault, sends the next
 * part of a long code, or, after a short delay, either marks the user as authed or sends
 * `SUBMIT.otp` to the machine. `isInFlight` locks both functions during a check, so it has to be
 * released before the user can enter or retry a code.
 */
import { t } from "@lingui/core/macro";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { wait } from "#/packages/core/wait";
import { measureFirebaseOnDeviceConversionWithPhoneNumber } from "#/src/analytics/native-bridge";
import { useAnalytics } from "#/src/analytics/provider";
import { getLogger } from "#/src/foundation/logger";
import { accessibility } from "#/src/platform/accessibility";
import { MavuContactsModule } from "#/src/platform/contacts";
import { authRoutingActions } from "#/src/services/auth/routing";
import { useAuthFlow } from "../../auth/auth-flow";
import { OTP_LENGTH, validateOtpCode } from "../../auth/validators";
import { useOnboardingInputHaptic } from "../../kit";
import { useSend } from "../../machine/flow";
import { getFlowSessionId } from "../../machine/flow-session";
import { digitsOf } from "../digits";
import { useSignInGate } from "./use-sign-in-gate";

const logger = getLogger("onboarding-otp");

/** How long the screen shows that the code was right. */
const OTP_VERIFIED_ADVANCE_DELAY_MS = 1000;

export function useOnboardingOtpController() {
  const authFlow = useAuthFlow();
  const { rawPhone, countryCode, fullPhone, digitCount, resendCountdown } = authFlow;
  const [code, setCode] = useState("");
  /** `mayRetry` is true if the code wasn't refused, but the request failed, so that it can be sent again. */
  const [fault, setFault] = useState<{ error?: string; mayRetry?: boolean }>({});
  // Goes from idle to submitting to verified, and back to idle only when a failure is shown.
  // Resending is possible only in idle.
  const [verificationStatus, setVerificationStatus] = useState<"idle" | "submitting" | "verified">("idle");
  // A ref, not state, because a second call before the next render must already see the lock. It
  // stays set after a success, so no other code is sent during the delay.
  const isInFlight = useRef(false);
  const gate = useSignInGate();
  const analytics = useAnalytics();
  const playInputHaptic = useOnboardingInputHaptic();
  const submitCode = useSend("SUBMIT.otp");
  // As an effect event it can be left out of the dependencies, so the effect below runs on a
  // change of `digitCount` and not on each render.
  const goBack = useEffectEvent(useSend("BACK"));

  // Without a phone number there is no code to verify.
  useEffect(() => {
    if (digitCount === 0) goBack();
  }, [digitCount]);

  const verify = async (submitted: string, rest = "") => {
    if (isInFlight.current) return;
    const invalid = validateOtpCode(submitted);
    // This also clears the last fault, since `invalid` is undefined for a well-formed code.
    setFault({ error: invalid });
    if (invalid) return;

    isInFlight.current = true;
    setVerificationStatus("submitting");
    accessibility.announce(t`Verifying code`);
    const outcome = await gate.pass(submitted);
    // Undefined means that the screen was closed, so there is no state left to put back.
    if (!outcome) return;
    if (!outcome.passed) {
      // The user has pasted a code that is longer than the field: its next part is sent, too.
      if (outcome.errorCode === "LONG_OTP_INCOMPLETE" && rest.length >= OTP_LENGTH) {
        // `handleCodeChange` returns at once while the lock is set, so it is released first. The
        // status stays on submitting between the parts.
        isInFlight.current = false;
        return handleCodeChange(rest.slice(0, OTP_LENGTH), rest.slice(OTP_LENGTH));
      }
      setFault(outcome);
      // The next part of the code has to be entered, or the whole code again, so the field is emptied.
      if (outcome.errorCode?.startsWith("LONG_OTP_")) setCode("");
      isInFlight.current = false;
      setVerificationStatus("idle");
      return;
    }

    void analytics.track("phone_number_verified", { verification_method: "sms" });
    measureFirebaseOnDeviceConversionWithPhoneNumber(fullPhone);
    setVerificationStatus("verified");
    accessibility.announce(t`Code verified`);
    await wait(OTP_VERIFIED_ADVANCE_DELAY_MS);
    // The screen can be closed during the delay, and then it must no longer move the user on.
    if (!gate.isAwaited("ensure_user", "during advance delay")) return;

    const { isOnboarded, serverContext } = outcome;
    const flow_session_id = getFlowSessionId();
    // Both are needed to skip the rest of onboarding. An onboarded user whose assigned number is
    // missing or only spaces still goes on through the machine.
    if (isOnboarded && serverContext.assignedNumber?.trim()) {
      logger.info("otp gate resolved: authed directly", { flow_session_id });
      authRoutingActions.markAuthed(true);
    } else {
      logger.info("otp gate resolved: advancing onboarding machine", { flow_session_id });
      submitCode({ serverContext });
    }
  };

  const handleCodeChange = (text: string, rest = "") => {
    if (isInFlight.current) return;
    const next = digitsOf(text).slice(0, OTP_LENGTH);
    // Typing adds one digit at a time, so a jump of two or more means inserted text: from "12" to
    // "1234" is logged (4 >= 4), from "12" to "123" is not (3 < 4).
    if (next.length >= code.length + 2) {
      logger.info("otp code inserted via onChangeText", { length: next.length });
    }
    if (next !== code) playInputHaptic();
    setCode(next);
    setFault({});
    // `next` is passed on because `code` still has its old value until the next render.
    if (next.length === OTP_LENGTH) void verify(next, rest);
  };

  const resendOtp = async () => {
    setFault({});
    const result = await authFlow.resendOtp(fullPhone);
    // The field is emptied only when the resend succeeded. After a failure the typed digits stay,
    // next to the error.
    if (result.success) setCode("");
    else setFault({ error: result.error });
  };

  return {
    code,
    handleCodeChange,
    handleAutofillFallback: () => logger.info("otp code inserted via onKeyPress autofill fallback"),
    error: fault.error,
    retry: fault.mayRetry ? () => void verify(code) : undefined,
    verificationStatus,
    isSubmitting: verificationStatus === "submitting",
    phoneDisplay:
      (rawPhone && MavuContactsModule.formatAsYouType(rawPhone, countryCode)) || fullPhone || t`your phone`,
    resendCountdown,
    canResend: authFlow.canResend && verificationStatus === "idle",
    resendOtp,
  };
}
