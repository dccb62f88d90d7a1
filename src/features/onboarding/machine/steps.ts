import type { Href } from "expo-router";

/**
 * The screen that a state shows. It is a name and not the component, since the screens import the machine. Two states
 * with the same name are one step for the user.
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
  /** The state's route. By default, it is "/" and the state's name. */
  href?: Href;
  routable?: boolean;
  progress: {
    /** 0 to 3 */
    currentPhase: number;
    /** 0 to 1 */
    phaseProgress: number;
  };
  /** "swipe" allows going back, by the gesture from the edge and by the top bar's button. */
  exitGesture: "swipe" | "blocked";
  /** Whether the top bar shows. */
  chrome: "visible" | "none";
  hasInput?: boolean;
  inputKeyboardType?: "phone-pad" | "number-pad" | "email-address";
  /** Whether an open keyboard stays open when the step appears. By default, it does if the step has an input. */
  preserveKeyboardOnEntry?: boolean;
}

type Progress = [currentPhase: number, phaseProgress: number];
type Details = Omit<Partial<OnboardingStateMeta>, "screen" | "progress">;

const meta = (
  screen: OnboardingStepScreen,
  [currentPhase, phaseProgress]: Progress,
  details: Pick<OnboardingStateMeta, "exitGesture" | "chrome"> & Details,
): OnboardingStateMeta => ({ screen, progress: { currentPhase, phaseProgress }, ...details });

/** A step with the top bar, from which the user may go back. */
export const step = (screen: OnboardingStepScreen, progress: Progress, details: Details = {}) =>
  meta(screen, progress, { exitGesture: "swipe", chrome: "visible", ...details });

/** A screen without the top bar, from which the user can't go back. */
export const fullScreen = (screen: OnboardingStepScreen, progress: Progress, details: Details = {}) =>
  meta(screen, progress, { exitGesture: "blocked", chrome: "none", ...details });
