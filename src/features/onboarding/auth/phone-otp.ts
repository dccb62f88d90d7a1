/*
 * Signs a user in by phone in two steps: asking for a one-time code, then checking it. Calls go
 * through a guard that admits one request at a time and runs a mutation around the auth client, so
 * callers get a result object in place of a rejection. A successful code request starts the
 * countdown that holds back a resend, and discards digits collected for an earlier code.
 * Verification joins the entered parts until the auth service accepts or refuses the whole.
 */
import { useMutation, useQueryClient } from "@tanstack/react-query";
import { useRef } from "react";
import { getLogger } from "#/src/foundation/logger";
import type { AuthClient, AuthError } from "#/src/services/auth/create-auth";
import type { SessionUser } from "#/src/services/auth/storage";
import {
  type AuthStepFailureResult,
  formatAuthError,
  formatAuthRequestError,
  getAuthFailureReason,
  getAuthStepFailureResult,
  getThrownAuthStepFailureResult,
  isCodeRefused,
  type OtpAction,
} from "./auth-errors";
import { useCountdown } from "./countdown";

export interface PhoneOtpResult {
  success: boolean;
  /** The text for the user; absent if no request was made. */
  error?: string;
  failureReason?: "geoPermissionsBlocked";
  failureResult?: AuthStepFailureResult;
  /**
   * Set only from an error that the auth service answered with; a request that threw has a
   * failureResult but no code.
   */
  errorCode?: string;
  isNewUser?: boolean;
  user?: SessionUser;
}

type PhoneOtpClient = Pick<AuthClient, "phoneNumber">;
export const asPhoneOtpClient = (client: AuthClient): PhoneOtpClient => client;

interface OtpRequests {
  sendOtp(phone: string): Promise<PhoneOtpResult>;
  verifyOtp(entry: { phone: string; code: string }): Promise<PhoneOtpResult>;
  resendOtp(phone: string): Promise<PhoneOtpResult>;
}

const PHONE_OTP_AUTH_MUTATION_KEY = ["onboarding", "phone-otp"];
const RESEND_DELAY_S = 60;

const logger = getLogger("onboarding-otp");

function usePhoneOtpMutations({ sendOtp, verifyOtp, resendOtp }: OtpRequests) {
  const queryClient = useQueryClient();
  // The shared key lets isMutating count sends, resends and verifications together. Retries are
  // off, so one call makes one request and can't send a second code by itself.
  const options = { mutationKey: PHONE_OTP_AUTH_MUTATION_KEY, retry: false };
  return {
    sendOtpMutation: useMutation({ ...options, mutationFn: sendOtp }),
    verifyOtpMutation: useMutation({ ...options, mutationFn: verifyOtp }),
    resendOtpMutation: useMutation({ ...options, mutationFn: resendOtp }),
    /** Whether a request is running, also one that another screen has started. */
    isOtpMutationInFlight: () => queryClient.isMutating({ mutationKey: PHONE_OTP_AUTH_MUTATION_KEY }) > 0,
  };
}

/** Signs a user in by a code sent to the phone number. Only one request runs at a time, and no function rejects. */
export function usePhoneOtp({ phoneNumber }: PhoneOtpClient) {
  const countdown = useCountdown();
  /** The first digits of a code that is longer than the field, and is therefore entered in parts. */
  const begun = useRef("");

  const requestCode = (fallback: string) => async (phone: string) => {
    const { error } = await phoneNumber.sendOtp({ phoneNumber: phone });
    // Only code requests carry a failureReason. A failed one leaves the countdown and the
    // collected digits as they were.
    if (error) return { ...failure(error, fallback), failureReason: getAuthFailureReason(error) };
    countdown.start(RESEND_DELAY_S);
    begun.current = "";
    return { success: true };
  };

  const { sendOtpMutation, verifyOtpMutation, resendOtpMutation, isOtpMutationInFlight } =
    usePhoneOtpMutations({
      sendOtp: requestCode("Failed to send verification code."),
      resendOtp: requestCode("Failed to resend code."),
      async verifyOtp({ phone, code }) {
        // With a code of 8 digits and a field of 4, "1234" is sent first and kept when the answer
        // is LONG_OTP_INCOMPLETE; the next entry "5678" is then sent as "12345678".
        const whole = begun.current + code;
        const { data, error } = await phoneNumber.verify({ phoneNumber: phone, code: whole });
        if (error) {
          const refusal = failure(error, "Verification failed.");
          // The code can't be used any more, so the user may ask for a new one at once.
          if (refusal.failureResult === "expired_code") countdown.stop();
          // An error that is neither of these two kinds leaves begun unchanged, so the user can
          // enter the same part again without starting over.
          if (error.code === "LONG_OTP_INCOMPLETE") begun.current = whole;
          else if (isCodeRefused(refusal.failureResult)) begun.current = "";
          return refusal;
        }
        // Anything but a boolean becomes undefined, so callers can tell an unknown answer from
        // false.
        const isNewUser = typeof data?.isNewUser === "boolean" ? data.isNewUser : undefined;
        return { success: true, isNewUser, user: data?.user };
      },
    });

  const guarded = async (action: OtpAction, request: () => Promise<PhoneOtpResult>) => {
    // Asks the query client at the moment of the call, because isPending is only as fresh as the
    // last render and two quick taps could both pass it. The refusal has no error text.
    if (isOtpMutationInFlight()) return { success: false };
    try {
      return await request();
    } catch (error) {
      logger.warn("OTP request failed before auth response", { action, error });
      return {
        success: false,
        error: formatAuthRequestError(action),
        failureResult: getThrownAuthStepFailureResult(error),
      };
    }
  };

  const isPending = sendOtpMutation.isPending || verifyOtpMutation.isPending || resendOtpMutation.isPending;

  return {
    sendOtp: (phone: string): Promise<PhoneOtpResult> =>
      guarded("sendOtp", () => sendOtpMutation.mutateAsync(phone)),
    verifyOtp: (phone: string, code: string): Promise<PhoneOtpResult> =>
      guarded("verifyOtp", () => verifyOtpMutation.mutateAsync({ phone, code })),
    // Async, so that the refusal during the countdown is a promise like the other answers.
    resendOtp: async (phone: string): Promise<PhoneOtpResult> =>
      countdown.isActive
        ? { success: false }
        : guarded("resendOtp", () => resendOtpMutation.mutateAsync(phone)),
    resendCountdown: countdown.remaining,
    canResend: !countdown.isActive && !isPending,
  };
}

const failure = (error: AuthError, fallback: string): PhoneOtpResult => ({
  success: false,
  error: formatAuthError(error, fallback),
  failureResult: getAuthStepFailureResult(error),
  errorCode: error.code,
});
