/*
 * Names the onboarding feature's debug settings and reads them through hooks. Each hook looks up
 * one key among the overrides of the onboarding panel and falls back to a fixed default, so
 * screens behave normally when nothing is overridden.
 */
import { useDebugOverrides } from "#/src/foundation/debug";

export const ONBOARDING_DEBUG_PANEL_ID = "onboarding";
export const ONBOARDING_SHAKE_ERROR_TEXT_KEY = "shakeErrorText";
export const ONBOARDING_SHAKE_ERROR_TEXT_DEFAULT = true;
export const ONBOARDING_SKIP_ADDRESS_LOCATION_COUNTRY_CHECK_KEY = "skipAddressLocationCountryCheck";
export const ONBOARDING_SKIP_ADDRESS_LOCATION_COUNTRY_CHECK_DEFAULT = false;
/** A phone number for testers who open a step that needs one without having typed it. */
export const ONBOARDING_SAMPLE_PHONE_KEY = "samplePhone";

/**
 * Accepts only a real boolean. An override with the text "true", for example, is ignored and the
 * fallback is returned.
 */
function useOnboardingDebugFlag(key: string, fallback: boolean): boolean {
  const value = useDebugOverrides(ONBOARDING_DEBUG_PANEL_ID)[key];
  return typeof value === "boolean" ? value : fallback;
}

export const useOnboardingShakeErrorTextDebugValue = (): boolean =>
  useOnboardingDebugFlag(ONBOARDING_SHAKE_ERROR_TEXT_KEY, ONBOARDING_SHAKE_ERROR_TEXT_DEFAULT);

export const useOnboardingSkipAddressLocationCountryCheckDebugValue = (): boolean =>
  useOnboardingDebugFlag(
    ONBOARDING_SKIP_ADDRESS_LOCATION_COUNTRY_CHECK_KEY,
    ONBOARDING_SKIP_ADDRESS_LOCATION_COUNTRY_CHECK_DEFAULT,
  );

/**
 * `String` also turns a number into text, so callers get a string whatever type the override has.
 */
export const useOnboardingSamplePhoneDebugValue = (): string =>
  String(useDebugOverrides(ONBOARDING_DEBUG_PANEL_ID)[ONBOARDING_SAMPLE_PHONE_KEY] ?? "");
