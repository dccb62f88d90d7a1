import { t } from "@lingui/core/macro";

/** How many digits a one-time code has. */
export const OTP_LENGTH = 4;

const MIN_PHONE_DIGITS = 7;
const MAX_PHONE_DIGITS = 15;

/** The validators answer with the error to show, or undefined for a valid text. */
export function validatePhone(value: string): string | undefined {
  if (!value) return t`Please enter a phone number.`;
  const digits = value.replace(/\D/g, "").length;
  if (digits < MIN_PHONE_DIGITS || digits > MAX_PHONE_DIGITS) return t`Please enter a valid phone number.`;
}

export function validateOtpCode(code: string): string | undefined {
  if (code.length !== OTP_LENGTH) return t`Please enter the ${OTP_LENGTH}-digit code.`;
}
