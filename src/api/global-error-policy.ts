import type { ErrorHook } from "./client";
import { isApiError } from "./errors";

interface PolicyActions {
  clearJwtCache?: () => void;
  /** Whether the user is deleting the account on this phone: that screen ends the session itself. */
  isDeletingAccount?: () => boolean;
  signOut?: (options: { skipDeviceSignOut: true }) => Promise<unknown>;
}

const tellsDeletedAccount = (error: unknown): boolean =>
  isApiError(error) &&
  (error.code === "deleted_user_error" || (error.status === 401 && error.reason === "account_deleted"));

/** What every failure sets off, whoever asked. The caller still receives it. */
export function handleGlobalError({ clearJwtCache, isDeletingAccount, signOut }: PolicyActions): ErrorHook {
  let isSigningOut = false;
  return (error, response, { method }) => {
    if (response?.status === 401) clearJwtCache?.();
    const isExpected = method !== "DELETE" && isDeletingAccount?.();
    if (signOut && !isSigningOut && !isExpected && tellsDeletedAccount(error)) {
      isSigningOut = true;
      void signOut({ skipDeviceSignOut: true })
        .catch(() => {})
        .finally(() => {
          isSigningOut = false;
        });
    }
    return error;
  };
}
