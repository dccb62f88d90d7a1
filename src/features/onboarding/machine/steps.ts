import type { Href } from "expo-router";

/**
 * Which screen a state shows. The screens themselves use the machine, so it knows them by name; two states with the
 * same name are one step to the user.
 */
export type OnboardingStepScreen =
  | "WelcomeScreen"
  | "PhoneScreen"
  | "OtpScreen"
  | "NameCaptureScreen"
  | "EmailScreen"
  | "AccountTypeScreen"
  | "DemoUnavailableScreen"
  | "CommunicationPreferenceScreen"
  | "HearingDeviceScreen"
  | "VoiceScreen"
  | "AttributionScreen"
  | "PermissionsScreen"
  | "VerifyIdentityScreen"
  | "BirthdayScreen"
  | "AddressScreen"
  | "SsnScreen"
  | "IpCtsConsentScreen"
  | "IpRelayConsentScreen"
  | "AcquirePendingScreen"
  | "AcquireErrorScreen"
  | "AcquireVpnScreen"
  | "AcquireCountryUnsupportedScreen"
  | "AcquireVoipScreen"
  | "AcquireWaitlistEligibleScreen"
  | "AcquireWaitlistIneligibleScreen"
  | "WelcomeToMavuScreen";

export interface OnboardingStateMeta {
  screen: OnboardingStepScreen;
  /** Without it the route is "/" and the state's own name. */
  href?: Href;
  routable?: boolean;
  progress: {
    /** 0 to 3 */
    currentPhase: number;
    /** 0 to 1 */
    phaseProgress: number;
  };
  /** "swipe" allows the edge gesture and the back chevron. */
  exitGesture: "swipe" | "blocked";
  /** Whether the top bar shows. */
  chrome: "visible" | "none";
  hasInput?: boolean;
  inputKeyboardType?: "phone-pad" | "number-pad" | "email-address";
  /** Keeps an open keyboard up on the way into the step; by default where it has an input. */
  preserveKeyboardOnEntry?: boolean;
}

type Progress = [currentPhase: number, phaseProgress: number];
type Details = Omit<Partial<OnboardingStateMeta>, "screen" | "progress">;

const meta = (
  screen: OnboardingStepScreen,
  [currentPhase, phaseProgress]: Progress,
  details: Pick<OnboardingStateMeta, "exitGesture" | "chrome"> & Details,
): OnboardingStateMeta => ({ screen, progress: { currentPhase, phaseProgress }, ...details });

/** A step below the top bar, from which the user may go back. */
export const step = (screen: OnboardingStepScreen, progress: Progress, details: Details = {}) =>
  meta(screen, progress, { exitGesture: "swipe", chrome: "visible", ...details });

/** A screen of its own, without the top bar. */
export const fullScreen = (screen: OnboardingStepScreen, progress: Progress, details: Details = {}) =>
  meta(screen, progress, { exitGesture: "blocked", chrome: "none", ...details });
