import {
  ONBOARDING_ATTRIBUTION_INITIAL_STATE,
  useOnboardingAttributionStore,
} from "#/src/analytics/registration";
import { ONBOARDING_DEBUG_PANEL_ID, ONBOARDING_SAMPLE_PHONE_KEY } from "#/src/features/onboarding";
import { debugActions } from "#/src/foundation/debug";
import type { WarpTargetId } from "./warp-sequences";

const SAMPLE_PHONE = "2125550123";

/** Meets the conditions of a step: the survey needs an unknown attribution, the code needs a phone number. */
export function prepareOnboardingWarpTarget(target: WarpTargetId): void {
  const phone = target === "otp" ? SAMPLE_PHONE : "";
  debugActions.setOverride(ONBOARDING_DEBUG_PANEL_ID, ONBOARDING_SAMPLE_PHONE_KEY, phone);
  if (target === "attribution") useOnboardingAttributionStore.setState(ONBOARDING_ATTRIBUTION_INITIAL_STATE);
}
