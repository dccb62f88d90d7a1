import type { ErrorHook } from "./client";
import { tellsDeletedAccount } from "./errors";

interface PolicyActions {
  clearJwtCache?: () => void;
  /** Whether the user is deleting the account on this phone: that screen ends the session itself. */
  isDeletingAccount?: () => boolean;
  signOut?: (options: { skipDeviceSignOut: true }) => Promise<unknown>;
}

/** What the app does about every failed request, besides passing the error on to the caller. */
export function handleGlobalError({ clearJwtCache, isDeletingAccount, signOut }: PolicyActions): ErrorHook {
  let isSigningOut = false;
  return (error, response) => {
    if (response?.status === 401) clearJwtCache?.();
    if (signOut && !isSigningOut && !isDeletingAccount?.() && tellsDeletedAccount(error)) {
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
