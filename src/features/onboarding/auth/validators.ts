import { t } from "@lingui/core/macro";

/** The digits of a one-time code. */
export const OTP_LENGTH = 4;

const MIN_PHONE_DIGITS = 7;
const MAX_PHONE_DIGITS = 15;

/** Each validator answers with what the user should mend, or nothing. */
export function validatePhone(value: string): string | undefined {
  if (!value) return t`Please enter a phone number.`;
  const digits = value.replace(/\D/g, "").length;
  if (digits < MIN_PHONE_DIGITS || digits > MAX_PHONE_DIGITS) return t`Please enter a valid phone number.`;
}

export function validateOtpCode(code: string): string | undefined {
  if (code.length !== OTP_LENGTH) return t`Please enter the ${OTP_LENGTH}-digit code.`;
}
