export {
  BackNavigationProvider,
  useBackNavigationLocked,
  useBackOverride,
  useRegisterBackNavigationLock,
  useRegisterBackOverride,
} from "./back-navigation";
export { CtaPortal } from "./cta-portal";
export type { CtaPrimaryProps, CtaSecondaryProps } from "./cta-store";
export {
  ONBOARDING_DEBUG_PANEL_ID,
  ONBOARDING_SHAKE_ERROR_TEXT_DEFAULT,
  ONBOARDING_SHAKE_ERROR_TEXT_KEY,
  ONBOARDING_SKIP_ADDRESS_LOCATION_COUNTRY_CHECK_DEFAULT,
  ONBOARDING_SKIP_ADDRESS_LOCATION_COUNTRY_CHECK_KEY,
  useOnboardingShakeErrorTextDebugValue,
  useOnboardingSkipAddressLocationCountryCheckDebugValue,
} from "./debug-values";
export {
  ONBOARDING_BRIDGE_FOCUS_FALLBACK_MS,
  ONBOARDING_INPUT_FOCUS_DELAY_MS,
  ONBOARDING_STACK_ANIMATION_DURATION_MS,
  useOnboardingDeferredInputFocus,
} from "./deferred-input-focus";
export { OnboardingFieldError, type OnboardingFieldErrorAction } from "./field-error";
export { OnboardingFieldFeedback, useOnboardingErrorReplay } from "./field-feedback";
export {
  playOnboardingError,
  playOnboardingImpact,
  playOnboardingSelection,
  playOnboardingSuccess,
  useOnboardingInputHaptic,
} from "./haptics";
export { OnboardingInput } from "./input";
export {
  COMPACT_LAYOUT_COMPRESSED_THRESHOLD,
  COMPACT_LAYOUT_REFERENCE_HEIGHT,
  COMPACT_LAYOUT_REFERENCE_WIDTH,
  COMPACT_LAYOUT_SPACING_FACTOR_FLOOR,
  getOnboardingFooterClosedPadding,
  getOnboardingFooterDockHeight,
  getOnboardingKeyboardDockOffset,
  ONBOARDING_FOOTER_CTA_LANE_PADDING_TOP,
  ONBOARDING_KEYBOARD_CTA_GAP,
  useCompactLayout,
} from "./layout-metrics";
export {
  NON_DISMISSIBLE_VARIANTS,
  type OnboardingOutcomeAction,
  OnboardingOutcomeIcon,
  OnboardingOutcomeSheet,
  type OnboardingOutcomeSheetProps,
  type OnboardingOutcomeVariant,
} from "./outcome-sheet";
export { OnboardingPrimaryButton, WelcomePrimaryButton } from "./primary-button";
export { OnboardingScreen } from "./screen";
export {
  getOnboardingCardLabelShrinkProps,
  OnboardingSelectionGroup,
  type OnboardingSelectionOption,
} from "./selection-group";
export { SettingsSelectionScreen } from "./settings-selection-screen";
export {
  ONBOARDING_TOP_BAR_CONTENT_HEIGHT,
  OnboardingTopBarTitleProvider,
  useOnboardingTopBarTitle,
} from "./top-bar-title";
export {
  type OnboardingTransitionKind,
  OnboardingTransitionProvider,
  useOnboardingTransitionController,
  useOnboardingTransitionPhase,
  useOnboardingTransitionSnapshot,
} from "./transition";
export {
  getOnboardingTrustBannerFontCap,
  getOnboardingTrustBannerLineHeight,
  ONBOARDING_FONT_CAPS,
  ONBOARDING_INLINE_ERROR_LINE_HEIGHT_CAP,
  useOnboardingConsentStatementTextProps,
} from "./typography";
