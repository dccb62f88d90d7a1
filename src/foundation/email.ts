import { t } from "@lingui/core/macro";

export const hasEmailForm = (text: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text);

/** The error to show, or undefined for a valid address. */
export function validateEmail(value: string): string | undefined {
  const email = value.trim();
  if (!email) return t`Please enter your email address.`;
  if (!hasEmailForm(email)) return t`Please enter a valid email address.`;
}
