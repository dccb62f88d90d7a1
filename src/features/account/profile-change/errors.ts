import { t } from "@lingui/core/macro";
import { isApiError } from "#/src/api/errors";
import { hasEmailForm } from "#/src/foundation/email";
import { getFullNameError } from "./full-name";

/** Only with "verification", where the backend couldn't verify the change, the user is offered the support team. */
export interface ProfileChangeError {
  kind: "validation" | "verification" | "generic";
  message: string;
}

const isRefusal = (error: unknown, code: string) => isApiError(error) && error.code === code;

export const validateChangeEmail = (text: string): string | undefined =>
  hasEmailForm(text.trim()) ? undefined : t`Please check for typos`;

export const getSubmitError = (error: unknown): ProfileChangeError =>
  isRefusal(error, "email_invalid_error")
    ? { kind: "verification", message: t`We weren't able to verify your email` }
    : { kind: "generic", message: t`We couldn't save your email. Please try again.` };

export const getRefreshError = (): ProfileChangeError => ({
  kind: "generic",
  message: t`We saved your email, but couldn't refresh your verification status. Please try again.`,
});

export const getNameChangeSubmitError = (error: unknown): ProfileChangeError =>
  isRefusal(error, "user_name_invalid")
    ? { kind: "verification", message: getFullNameError() }
    : { kind: "generic", message: t`We couldn't save your name. Please try again.` };
