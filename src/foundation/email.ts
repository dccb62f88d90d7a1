import { t } from "@lingui/core/macro";

export const hasEmailForm = (text: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text);

/** Answers with what the user should mend, or nothing. */
export function validateEmail(value: string): string | undefined {
  const email = value.trim();
  if (!email) return t`Please enter your email address.`;
  if (!hasEmailForm(email)) return t`Please enter a valid email address.`;
}
