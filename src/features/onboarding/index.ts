export {
  ONBOARDING_DEBUG_PANEL_ID,
  ONBOARDING_SAMPLE_PHONE_KEY,
  ONBOARDING_SHAKE_ERROR_TEXT_KEY,
  ONBOARDING_SKIP_ADDRESS_LOCATION_COUNTRY_CHECK_KEY,
  useOnboardingShakeErrorTextDebugValue,
  useOnboardingSkipAddressLocationCountryCheckDebugValue,
} from "./kit/debug-values";
export { OnboardingFlow } from "./machine/flow";
export { observeOnboarding } from "./machine/observer";
export type { OnboardingEvent } from "./machine/types";
export { OnboardingIndexScreen } from "./shell/index-screen";
export { OnboardingLayout } from "./shell/onboarding-layout";
