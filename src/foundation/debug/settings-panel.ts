export const SETTINGS_DEBUG_PANEL_ID = "settings";
export const SETTINGS_VERIFICATION_SNACKBAR_MOCK_KEY = "verificationSnackbarMock";
export const SETTINGS_VERIFICATION_SNACKBAR_MOCK_OPTIONS = ["Off", "Name", "Email"] as const;

export interface VerificationFlags {
  email?: string;
  isEmailValid?: boolean;
  isNameValid?: boolean;
}

/** Marks the name or the e-mail invalid where the developer asked for it, also before the user has loaded. */
export function applyVerificationSnackbarMock(
  user: VerificationFlags | undefined,
  mock: unknown,
): VerificationFlags | undefined {
  if (mock !== "Name" && mock !== "Email") return user;
  return {
    ...user,
    email: user?.email || "user@mavu.example",
    isEmailValid: mock !== "Email",
    isNameValid: mock !== "Name",
  };
}
