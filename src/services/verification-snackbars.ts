import { usePathname } from "expo-router";
import { useGetUser } from "#/src/api/queries/user";
import {
  applyVerificationSnackbarMock,
  SETTINGS_DEBUG_PANEL_ID,
  SETTINGS_VERIFICATION_SNACKBAR_MOCK_KEY,
  useDebugOverrides,
  type VerificationFlags,
} from "#/src/foundation/debug";

const ROUTES = ["/recents", "/contacts", "/voicemail", "/settings"];

export const isVerificationSnackbarRoute = (pathname: string): boolean => ROUTES.includes(pathname);

export const shouldShowNameVerificationSnackbar = (user: VerificationFlags | undefined): boolean =>
  user?.isNameValid === false;

export const shouldShowEmailVerificationSnackbar = (user: VerificationFlags | undefined): boolean =>
  Boolean(user?.email) && user?.isNameValid !== false && user?.isEmailValid === false;

export function useVerificationSnackbarVisibility() {
  const pathname = usePathname();
  const { data } = useGetUser((user) => ({
    email: user.email,
    isEmailValid: user.is_email_valid,
    isNameValid: user.is_name_valid,
  }));
  const mock = useDebugOverrides(SETTINGS_DEBUG_PANEL_ID)[SETTINGS_VERIFICATION_SNACKBAR_MOCK_KEY];
  const user = applyVerificationSnackbarMock(data, mock);
  const onRoute = isVerificationSnackbarRoute(pathname);
  return {
    showNameVerificationSnackbar: onRoute && shouldShowNameVerificationSnackbar(user),
    showEmailVerificationSnackbar: onRoute && shouldShowEmailVerificationSnackbar(user),
  };
}
