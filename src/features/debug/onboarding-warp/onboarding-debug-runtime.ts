/*
 * Joins the warp runtime to the real flow, the auth routing and the dev store, and feeds it what
 * onboarding reports. Importing the module is enough to start observing. The pending target is
 * passed as a function, so each call sees the store's present value.
 */
import { OnboardingFlow, observeOnboarding } from "#/src/features/onboarding";
import { setOnboardingDebugRouteIntent } from "#/src/services/auth/onboarding-gate";
import { authRoutingActions } from "#/src/services/auth/routing";
import { createOnboardingDebugRuntime } from "./create-onboarding-debug-runtime";
import { onboardingDevActions, useOnboardingDevStore } from "./dev-store";

export const onboardingDebugRuntime = createOnboardingDebugRuntime({
  flow: OnboardingFlow,
  auth: authRoutingActions,
  dev: onboardingDevActions,
  getPendingTarget: () => useOnboardingDevStore.getState().pendingTarget,
  setRouteIntent: setOnboardingDebugRouteIntent,
});

observeOnboarding({
  onSnapshot: onboardingDebugRuntime.reportSnapshot,
  onEvent: onboardingDevActions.record,
  onUnmount: onboardingDebugRuntime.reportUnmounted,
});
