import { t } from "@lingui/core/macro";

/** A signature has to be shorter than this. */
export const MAX_SIGNATURE_LENGTH = 50;

/** The form in which signatures are sent. */
export const normalizeSignature = (text: string): string => text.trim().replace(/\s+/g, " ");

export function getSignatureValidationError(text: string): string | undefined {
  const signature = normalizeSignature(text);
  if (signature === "") return t`Sign using your full name.`;
  if (/[0-9]/.test(signature)) return t`Signature can't include numbers.`;
  if (!signature.includes(" ")) return t`Sign using your first and last name.`;
  if (signature.length >= MAX_SIGNATURE_LENGTH) return t`Signature must be under 50 characters.`;
}
