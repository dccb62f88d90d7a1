import {
  ONBOARDING_ATTRIBUTION_INITIAL_STATE,
  useOnboardingAttributionStore,
} from "#/src/analytics/registration";
import type { WarpTargetId } from "./warp-sequences";

/** The survey comes only while nobody knows how the user came to the app. */
export function prepareOnboardingWarpTarget(target: WarpTargetId): void {
  if (target === "attribution") useOnboardingAttributionStore.setState(ONBOARDING_ATTRIBUTION_INITIAL_STATE);
}
