/*
 * Turns the error of a failed save into the single text that a step shows. An error that isn't an
 * API error gets the generic text of its category. For an API error, two codes with texts of their
 * own are tried first, then a status below 500 asks the user to correct the answer, and whatever
 * is left falls back to the generic text.
 */
import { t } from "@lingui/core/macro";
import { isApiError } from "#/src/api/errors";

/** Which step's texts apply to a failed save. */
export type OnboardingErrorCategory =
  "name" | "email" | "birthday" | "address" | "ssn" | "consent" | "signedConsent" | "settings";

/** The text for the user after a failed save. */
export function getOnboardingApiErrorMessage(category: OnboardingErrorCategory, error: unknown): string {
  const generic = genericText(category);
  if (!isApiError(error)) return generic;
  if (category === "name" && error.code === "user_name_invalid") {
    return t`Enter your full legal name as it appears on your ID.`;
  }
  // Checked before the status, so this code gets its own text even with a 500.
  if (category === "email" && error.code === "email_invalid_error") {
    return t`Please enter a valid email address.`;
  }
  // `false` from the status check and `undefined` from a category without a correction text both
  // fall through to the generic text. A 422 for "address" asks to check the address, while a 422
  // for "settings" or a 503 for "address" says that saving failed.
  return (error.status < 500 && correctionText(category)) || generic;
}

function genericText(category: OnboardingErrorCategory): string {
  switch (category) {
    case "name":
      return t`We couldn't save your name. Please try again.`;
    case "email":
      return t`We couldn't save your email. Please try again.`;
    case "birthday":
      return t`We couldn't save your date of birth. Please try again.`;
    case "address":
      return t`We couldn't save your address right now. Please try again.`;
    case "ssn":
      return t`We couldn't save your SSN. Please try again.`;
    case "consent":
    case "signedConsent":
      return t`We couldn't save your consent. Please try again.`;
    case "settings":
      return t`We couldn't save your choice. Please try again.`;
  }
}

/** The text for an answer that the backend has refused, and that the user can correct. */
function correctionText(category: OnboardingErrorCategory): string | undefined {
  switch (category) {
    case "birthday":
      return t`Enter a valid date of birth.`;
    case "address":
      return t`Please check your address and try again.`;
    case "ssn":
      return t`Enter a valid SSN.`;
    case "consent":
      return t`Please review the consent and try again.`;
    case "signedConsent":
      return t`Please check your signature and try again.`;
    default:
      return undefined;
  }
}
