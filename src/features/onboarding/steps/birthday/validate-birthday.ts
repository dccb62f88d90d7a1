import { t } from "@lingui/core/macro";
import { BIRTHDAY_FORMAT, isValidBirthday } from "../../machine/birthday";

/** The error to show, or undefined for a valid birthday. */
export function validateBirthday(text: string): string | undefined {
  if (isValidBirthday(text)) return;
  if (text.trim() === "") return t`Enter your date of birth.`;
  if (text.length < BIRTHDAY_FORMAT.length) return t`Enter your date of birth in MM/DD/YYYY format.`;
  return t`Enter a valid date of birth.`;
}
