import { t } from "@lingui/core/macro";
import type { AuthError } from "#/src/services/auth/create-auth";

export type OtpAction = "sendOtp" | "verifyOtp" | "resendOtp";

/** How the analytics name the failure of a step of the sign-in. */
export type AuthStepFailureResult =
  | "invalid_code"
  | "expired_code"
  | "user_not_found"
  | "validation_error"
  | "server_error"
  | "timeout"
  | "network_error"
  | "unknown";

/** Whether the code itself was refused, so that sending it again would fail again. */
export const isCodeRefused = (result: AuthStepFailureResult | undefined): boolean =>
  result === "invalid_code" ||
  result === "expired_code" ||
  result === "user_not_found" ||
  result === "validation_error";

type Maybe<T> = T | null | undefined;

const RESULTS = new Map<string, AuthStepFailureResult>([
  ["OTP_EXPIRED", "expired_code"],
  ["INVALID_OTP", "invalid_code"],
  ["LONG_OTP_INCOMPLETE", "validation_error"],
  ["LONG_OTP_INVALID", "invalid_code"],
  ["TOO_MANY_ATTEMPTS", "validation_error"],
  ["INVALID_PHONE_NUMBER", "validation_error"],
  ["PHONE_NUMBER_NOT_EXIST", "user_not_found"],
  ["OTP_NOT_FOUND", "expired_code"],
  ["SEND_OTP_NOT_IMPLEMENTED", "server_error"],
  ["UNEXPECTED_ERROR", "server_error"],
  ["GEO_PERMISSIONS_BLOCKED", "validation_error"],
  ["REGION_NOT_SUPPORTED", "validation_error"],
]);

function textOfCode(code: string | undefined): string | undefined {
  switch (code) {
    case "OTP_EXPIRED":
      return t`Your code has expired. Please request a new one.`;
    case "INVALID_OTP":
      return t`That code is incorrect. Please try again.`;
    case "LONG_OTP_INCOMPLETE":
      return t`Your code is longer this time. Please enter its next four digits.`;
    case "LONG_OTP_INVALID":
      return t`That code is incorrect. Please enter it from its start.`;
    case "TOO_MANY_ATTEMPTS":
      return t`Too many attempts. Please wait and try again.`;
    case "INVALID_PHONE_NUMBER":
      return t`Please enter a valid phone number.`;
    case "PHONE_NUMBER_NOT_EXIST":
      return t`No account found for this phone number.`;
    case "OTP_NOT_FOUND":
      return t`No pending code found. Please request a new one.`;
    case "SEND_OTP_NOT_IMPLEMENTED":
      return t`OTP sending is not configured on the server.`;
    case "UNEXPECTED_ERROR":
      return t`Something went wrong. Please try again.`;
    default:
      return undefined;
  }
}

/** The text for the user when the service refuses a request. */
export const formatAuthError = (error: Maybe<AuthError>, fallback: string): string =>
  textOfCode(error?.code) ?? (error?.message || fallback);

/** The text for the user when no answer came. */
export function formatAuthRequestError(action: OtpAction): string {
  switch (action) {
    case "sendOtp":
      return t`We couldn't send a verification code. Please check your connection and try again.`;
    case "verifyOtp":
      return t`We couldn't verify your code. Please check your connection and try again.`;
    case "resendOtp":
      return t`We couldn't resend the code. Please check your connection and try again.`;
  }
}

export const getAuthFailureReason = (error: Maybe<AuthError>): "geoPermissionsBlocked" | undefined =>
  error?.code === "GEO_PERMISSIONS_BLOCKED" || error?.code === "REGION_NOT_SUPPORTED"
    ? "geoPermissionsBlocked"
    : undefined;

export function getAuthStepFailureResult(error: Maybe<AuthError>): AuthStepFailureResult {
  if (!error) return "unknown";
  return error.code ? (RESULTS.get(error.code) ?? "unknown") : classify(error.message ?? "");
}

export function getThrownAuthStepFailureResult(thrown: unknown): AuthStepFailureResult {
  if (typeof thrown !== "object" || thrown === null) return classify(String(thrown));
  const { name = "", message = "" } = thrown as Partial<Error>;
  return name === "AbortError" ? "timeout" : classify(`${name}\n${message}`);
}

function classify(text: string): AuthStepFailureResult {
  if (/timeout|timed out/i.test(text)) return "timeout";
  return /network|fetch|offline/i.test(text) ? "network_error" : "unknown";
}
