import {
  ONBOARDING_ATTRIBUTION_INITIAL_STATE,
  useOnboardingAttributionStore,
} from "#/src/analytics/registration";
import { ONBOARDING_DEBUG_PANEL_ID, ONBOARDING_SAMPLE_PHONE_KEY } from "#/src/features/onboarding";
import { debugActions } from "#/src/foundation/debug";
import type { WarpTargetId } from "./warp-sequences";

const SAMPLE_PHONE = "2125550123";

/** The survey comes only while nobody knows how the user came to the app, the code only for a number. */
export function prepareOnboardingWarpTarget(target: WarpTargetId): void {
  const phone = target === "otp" ? SAMPLE_PHONE : "";
  debugActions.setOverride(ONBOARDING_DEBUG_PANEL_ID, ONBOARDING_SAMPLE_PHONE_KEY, phone);
  if (target === "attribution") useOnboardingAttributionStore.setState(ONBOARDING_ATTRIBUTION_INITIAL_STATE);
}
