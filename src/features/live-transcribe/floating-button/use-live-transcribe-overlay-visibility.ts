import { usePathname } from "expo-router";
import { useRecentCalls } from "#/src/api/queries/calls";
import { useSession } from "#/src/services/auth/session";
import { useVerificationSnackbarVisibility } from "#/src/services/verification-snackbars";
import { useLiveTranscribeActivation } from "../activation";
import { useLiveTranscribeSettingsStore } from "../settings-store";
import { hasMadeFirstCallFromRecentCalls, isLiveTranscribeOverlayRoute } from "./overlay-insets";

export type PresentationState = "presented" | "hidden";

interface LiveTranscribeOverlayVisibility {
  presentationState: PresentationState;
  /** Whether the tabs' screens keep the button's room free. */
  shouldReserveInset: boolean;
  isUserHidden: boolean;
  buttonVariant: "full" | "icon";
}

/** The button is shown to users who have made a call, but not while a request to verify name or e-mail is shown. */
export function useLiveTranscribeOverlayVisibility(): LiveTranscribeOverlayVisibility {
  const pathname = usePathname();
  const { isAuthenticated, user } = useSession();
  const { data: recentCalls, isError } = useRecentCalls();
  const { isActivated } = useLiveTranscribeActivation();
  const buttonDisplay = useLiveTranscribeSettingsStore((settings) => settings.buttonDisplay);
  const snackbars = useVerificationSnackbarVisibility();

  const showsSnackbar = snackbars.showNameVerificationSnackbar || snackbars.showEmailVerificationSnackbar;
  const isEligible =
    isAuthenticated &&
    user?.onboardingCompleted === true &&
    !isError &&
    hasMadeFirstCallFromRecentCalls(recentCalls) &&
    isActivated &&
    !showsSnackbar;
  const isUserHidden = buttonDisplay === "hidden";
  const isWanted = isEligible && !isUserHidden;
  return {
    presentationState: isWanted && isLiveTranscribeOverlayRoute(pathname) ? "presented" : "hidden",
    shouldReserveInset: isWanted || showsSnackbar,
    isUserHidden,
    buttonVariant: buttonDisplay === "hidden" ? "full" : buttonDisplay,
  };
}
